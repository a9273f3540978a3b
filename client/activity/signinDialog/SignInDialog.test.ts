import { beforeEach, expect, test, vi } from 'vitest';
import { Node } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { WarehouseID } from '#protocol/items.ts';
import { TestActivity } from '../testing.ts';
import { SignInDialog } from './SignInDialog.ts';
import { SignInFillDialog } from './SignInFillDialog.ts';
import { SignInSelectDialog } from './SignInSelectDialog.ts';
import { SignInSelectItem } from './SignInSelectItem.ts';
import { SignRewardItem } from './SignRewardItem.ts';

/** The tests begin on Monday the 5th. */
let game: TestActivity;
beforeEach(async () => {
  game = await TestActivity.prepare();
});

test('closing the dialog signs in for today, once', async () => {
  const before = game.owns(WarehouseID.Bean);
  const dialog = await game.open(SignInDialog);
  expect([dialog.btn_sign.active, user.redPointStatus.newSignRed]).toEqual([true, 1]);
  game.lobby.stage.tap(dialog.btn_close);
  await game.tap(dialog.btn_close);
  expect(ui.get(SignInDialog)).toBeFalsy();
  expect([game.owns(WarehouseID.Bean), user.redPointStatus.newSignRed]).toEqual([before + 150_000, 0]);
  await game.rewards();
  const again = await game.open(SignInDialog);
  expect([again.btn_sign.active, again.btn_vedio.active]).toEqual([false, true]);
  await game.tap(again.btn_vedio);
  expect([game.owns(WarehouseID.Bean), again.btn_no.active]).toEqual([before + 300_000, true]);
});

test('closing during a sign-in does not sign in again', async () => {
  const said = vi.spyOn(toast, 'show');
  const dialog = await game.open(SignInDialog);
  game.lobby.stage.tap(dialog.btn_sign);
  await game.tap(dialog.btn_close);
  expect([ui.get(SignInDialog), said.mock.calls]).toEqual([null, []]);
});

test('shows the day as signed in after a long disconnect', async () => {
  const dialog = await game.open(SignInDialog);
  const { net } = game.lobby.room;
  net.latency = 300;
  await game.tap(dialog.btn_sign, 0.4);
  Object.assign(net, { latency: 0, down: true });
  net.cut();
  await game.run(25);
  expect(dialog.btn_sign.active).toBe(true);
  net.down = false;
  await game.lobby.room.reconnect();
  await game.run(4);
  expect([dialog.btn_sign.active, dialog.totalSignDay]).toEqual([false, 1]);
});

test('does not offer a made-up day again after a long disconnect', async () => {
  const dialog = await game.open(SignInDialog);
  await game.tap(dialog.btn_fill);
  const [row] = ui.get(SignInSelectDialog)!.rewardList.content.getComponentsInChildren(SignInSelectItem);
  const { net } = game.lobby.room;
  net.latency = 300;
  await game.tap(row!.btn_fillSign, 0.4);
  Object.assign(net, { latency: 0, down: true });
  net.cut();
  await game.run(25);
  expect(row!.btn_fillSign.active).toBe(true);
  net.down = false;
  await game.lobby.room.reconnect();
  await game.run(4);
  expect([row!.btn_fillSign.active, dialog.totalSignDay]).toEqual([false, 1]);
});

test('a double tap that opens a dialog does not reach the dialog', async () => {
  const { stage } = game.lobby;
  const below = new Node('below');
  below.setSize(40, 40);
  below.setPosition(-620, 340);
  const tapped = vi.fn();
  below.on('touch-end', tapped);
  stage.canvas.addChild(below);
  const tapAgain = (): void => stage.tap(below);
  ui.event.layerOpened.on(tapAgain);
  await game.open(SignInDialog);
  ui.event.layerOpened.off(tapAgain);
  expect(tapped).not.toHaveBeenCalled();
});

test('an open calendar offers the new day at midnight', async () => {
  const dialog = await game.open(SignInDialog);
  await game.tap(dialog.btn_sign);
  await game.rewards();
  expect(dialog.btn_sign.active).toBe(false);
  await game.lobby.sleep(1);
  expect(dialog.btn_sign.active).toBe(true);
  await game.tap(dialog.btn_sign);
  expect([dialog.totalSignDay, dialog.btn_sign.active]).toEqual([2, false]);
});

test('missed days expire with their month', async () => {
  const dialog = await game.open(SignInDialog);
  await game.tap(dialog.btn_fill);
  await game.lobby.sleep(26);
  expect(ui.get(SignInSelectDialog)).toBeTruthy();
  await game.lobby.sleep(1);
  expect([ui.get(SignInSelectDialog), dialog.totalSignDay]).toEqual([null, 0]);
});

test('a video that runs over the end of the month makes up a day of the old month', async () => {
  vi.spyOn(AdExtensions, 'showVideo').mockImplementation(
    (_, { listener } = {}) => void setTimeout(() => listener?.onFinish?.(true, 2), 20_000),
  );
  // Seconds before the end of the month.
  await game.lobby.sleep(26.4998);
  const dialog = await game.open(SignInDialog);
  await game.tap(dialog.btn_fill);
  const [row] = ui.get(SignInSelectDialog)!.rewardList.content.getComponentsInChildren(SignInSelectItem);
  await game.tap(row!.btn_vedofillSign, 25);
  expect(game.server((player) => player.data('checkIn').before)).toMatchObject({ month: 202601, dates: [20260101] });
  expect(dialog.totalSignDay).toBe(0);
});

test('missed days can be made up by video or for diamonds, and the third day opens a box', async () => {
  const dialog = await game.open(SignInDialog);
  const rows = dialog.rewardList.content.getComponentsInChildren(SignRewardItem);
  const second = rows.find((row) => row._data.day === 3)!;
  await game.tap(second.btn_fillSign);
  const fill = ui.get(SignInFillDialog)!;
  expect([fill.lbl_date.string, fill.lbl_cost.string]).toEqual(['1月3日', '10']);
  const [beans, diamonds] = [game.owns(WarehouseID.Bean), game.owns(WarehouseID.Diamond)];
  await game.tap(fill.btn_pay);
  expect([game.owns(WarehouseID.Bean) - beans, game.owns(WarehouseID.Diamond) - diamonds]).toEqual([400_000, -10]);
  await game.rewards();

  await game.tap(dialog.btn_fill);
  const select = ui.get(SignInSelectDialog)!;
  const [row] = select.rewardList.content.getComponentsInChildren(SignInSelectItem);
  expect(row!.lbl_day.string).toBe('1');
  await game.tap(row!.btn_vedofillSign);
  expect([select.lbl_fillCnt.string, row!.lbl_got.active]).toEqual(['4', true]);
  await game.rewards();
  await game.tap(select.btn_close);

  expect(dialog.dynamicInfo[0]!.getState).toBe(false);
  await game.tap(dialog.btn_sign);
  await game.rewards();
  await game.tap(dialog.boxes.children[0]!);
  expect([dialog.totalSignDay, dialog.dynamicInfo[0]!.getState, game.owns(53)]).toEqual([3, true, 5]);
  await game.rewards();
  await game.tap(dialog.boxes.children[1]!);
  expect(dialog.nd_tip.active).toBe(true);
});
