import { expect, test, vi } from 'vitest';
import { SingletonBase } from '../src/framework/singleton/singleton-base.ts';
import { SingletonManager } from '../src/framework/singleton/singleton-manager.ts';
import { XGame, XGameState } from './x-game.ts';

test('runs the steps of a game one after another', async () => {
  vi.useFakeTimers();
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const log: string[] = [];
  class Round extends XGame<string> {
    onStart = (data: string) => log.push(`start ${data}`);
    onPause = () => log.push('pause');
    onUpdate = () => log.push('update');
    onStop = () => log.push('stop');
  }
  const game = new Round();
  const starts = [game.start('a'), game.start('b')];
  game.pause();
  await game.stop();
  expect(warn).toHaveBeenCalledTimes(1);
  await vi.runAllTimersAsync();
  await Promise.all(starts);
  game.update(0.1);
  expect([game.gameState, log]).toEqual([XGameState.Running, ['start a', 'pause']]);
  const restart = game.restart();
  await vi.runAllTimersAsync();
  await restart;
  game.update(0.1);
  expect(log.slice(2)).toEqual(['stop', 'start a', 'update']);
});

test('creates a singleton once, until its manager removes it', () => {
  class Hall extends SingletonBase {}
  class Room extends SingletonBase {}
  const [hall, room] = [Hall.getIns(), Room.getIns()];
  expect(Hall.getIns()).toBe(hall);
  const names = ['Hall', 'Room'];
  SingletonManager.removeSingleton(names);
  expect([names, hall.retainer.disposed]).toEqual([[], true]);
  expect(Room.getIns()).not.toBe(room);
  SingletonManager.removeAllSingleton();
});
