import { expect, test } from 'vitest';
import { user } from '#client/core/data/WxUserData.ts';
import { TestActivity } from '../testing.ts';
import { SafeBoxDialog } from './SafeBoxDialog.ts';

test('moves beans once, even if the connection dropped before the reply', async () => {
  const game = await TestActivity.prepare();
  const { room } = game.lobby;
  const { beans } = game.server((player) => {
    player.data('safeBox').beans = 5000;
    return { ...player.data('purse') };
  });
  const dialog = await game.open(SafeBoxDialog);
  for (const digit of [3, 0, 0, 0]) await game.tap(dialog.digits[digit]!, 0.1);
  room.net.latency = 300;
  await game.tap(dialog.btn_takeout, 0.4);
  room.net.latency = 0;
  await room.reconnect();
  await game.run(4);
  expect([dialog.bring_label.string, dialog.save_label.string]).toEqual([(beans + 3000).toLocaleString('en'), '2,000']);
  expect([user.updateNewRich.coin, user.userAssetsUi.coin]).toEqual([beans + 3000, beans + 3000]);
  for (const digit of [1, 0]) await game.tap(dialog.digits[digit]!, 0.1);
  await game.tap(dialog.btn_takeout);
  expect(user.userAssetsUi.coin).toBe(beans + 3010);
  // The connection is down for longer than the request's timeout.
  for (const digit of [9, 0]) await game.tap(dialog.digits[digit]!, 0.1);
  room.net.latency = 300;
  await game.tap(dialog.btn_takeout, 0.4);
  Object.assign(room.net, { latency: 0, down: true });
  room.net.cut();
  await game.run(25);
  room.net.down = false;
  await room.reconnect();
  await game.run(4);
  expect([dialog.bring_label.string, dialog.save_label.string]).toEqual([(beans + 3100).toLocaleString('en'), '1,900']);
});
