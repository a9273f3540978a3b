import { expect, test } from 'vitest';
import { hearServerTime } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { GamePattern } from '#protocol/cards.ts';
import type { Player } from '../../../server/player.ts';
import { TestActivity } from '../testing.ts';
import { WinDouDialog } from './WinDouDialog.ts';

test('an update moves the jars back to their places, even while they turn', async () => {
  const game = await TestActivity.prepare();
  const news = socketSend.getWinDouData(false);
  await game.run(0.2);
  const dialog = await game.open(WinDouDialog, await news);
  const places = (): number[] => dialog.nd_jar.map(({ x }) => Math.round(x));
  await game.tap(dialog.btn_right, 0.2);
  void socketSend.getWinDouData(false);
  await game.run(1);
  expect(places()).toEqual([-240, 0, 240]);
  await game.tap(dialog.btn_right);
  expect(places()).toEqual([0, 240, -240]);
});

test('the countdown is right after five minutes in the background', async () => {
  const game = await TestActivity.prepare();
  game.server((player) => {
    const now = player.server.clock.now();
    hearServerTime(now / 1000);
    Object.assign(player.data('beanJar'), { level: 1, end: now + 10 * 60_000 });
  });
  const news = socketSend.getWinDouData(false);
  await game.run(0.2);
  const dialog = await game.open(WinDouDialog, await news);
  expect(dialog.leftTime).toBeGreaterThan(590);
  await game.lobby.sleep(5 / (24 * 60));
  expect(dialog.leftTime).toBeLessThan(300);
});

test('points to the jar after a lost hand, unless a card has saved the streak', async () => {
  const game = await TestActivity.prepare();
  const { redPointStatus } = user;
  const calls: number[] = [];
  const happen = async (act: (player: Player) => void): Promise<void> => {
    game.server(act);
    await game.run(0.2);
    calls.push(redPointStatus.winDou);
  };
  await happen((player) => {
    Object.assign(player.data('beanJar'), { level: 1, end: player.server.clock.now() + 10 * 60_000 });
    const hand = { gameType: 10, pattern: GamePattern.CLASSIC, wins: false, multiple: 3, change: -900 };
    player.server.happened.tell('played', player, hand);
  });
  await happen((player) => player.server.happened.tell('streakSaved', player, null));
  expect(calls).toEqual([1, 0]);
});
