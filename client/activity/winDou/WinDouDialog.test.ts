import { expect, test } from 'vitest';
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
