import { expect, test } from 'vitest';
import { farm as live } from '#client/core/data/farm.ts';
import { TestFarm } from '../../testing.ts';
import { ManorTaskType } from './ManorTask.ts';

test('after a night with a closed lid the lobby shows the tasks of the new day', async () => {
  const farm = await TestFarm.open();
  void live.manor!.exit();
  await farm.run(3);
  const ready = (): number => live.player!.tasks!.countReady([ManorTaskType.Daily], []);
  const game = { gameType: 10, pattern: 1, wins: true, multiple: 1, change: 100 };
  farm.server.run(() => farm.server.happened.tell('played', farm.player, game));
  await farm.run(1);
  expect(ready()).toBeGreaterThan(2);
  await farm.sleep(1);
  // Whoever is here has logged in.
  expect(ready()).toBe(1);
}, 60_000);
