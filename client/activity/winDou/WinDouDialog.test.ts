import { expect, test } from 'vitest';
import { hearServerTime } from '#client/core/data/serverTime.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { TestActivity } from '../testing.ts';
import { WinDouDialog } from './WinDouDialog.ts';

test('news of the jars brings them back to their places, also during a turn', async () => {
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

test('who has looked elsewhere for five minutes sees that so many less are left', async () => {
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
