import { beforeEach, expect, test, vi } from 'vitest';
import '#client/activity/index.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { PackDialog } from '../packDialog/PackDialog.ts';
import { SettingDialog } from '../settingDialog/SettingDialog.ts';
import { TestLobby } from '../testing.ts';
import { HallPopQueueControl } from './HallPopQueueControl.ts';

let lobby: TestLobby;

beforeEach(async () => {
  lobby = await TestLobby.prepare();
  Object.assign(SwitchControl, { varsionShield: 0, newFirstPayOpen: 1, flashSaleOpen: 1 });
  Object.assign(user, { pamt: 6, uvip: 1 });
  popQueueIns.clear();
  return () => {
    Object.assign(SwitchControl, { varsionShield: 1, newFirstPayOpen: 0, flashSaleOpen: 0 });
    popQueueIns.clear();
  };
});

test.each([
  [0, []],
  [1, ['VizManorFirstChargeDialog', 'FlashSaleDialog', 'DailyGiftPageBox']],
  [2, ['DailyGiftPageBox', 'PrivilegeCenterDialog']],
  [3, ['FunPackDialog', 'luckyContinuationDialog']],
])('login %i of the day offers %j', (login, names) => {
  new HallPopQueueControl().loginShow(login);
  const nameOf = (layer: unknown): unknown =>
    typeof layer === 'function' ? layer.name : (layer as AssetRoute).path.split('/').at(-1);
  expect(popQueueIns.queue.map(({ layer_class }) => nameOf(layer_class))).toEqual(names);
});

test('shows an offer once, unless the player opens it', () => {
  const offers = new HallPopQueueControl();
  user.uvip = 0;
  expect(offers.getDialogInfo(28, 100)).toBeNull();
  expect(offers.getDialogInfo(28, 100, true)).toMatchObject({ path: apc.PrivilegeCenterDialog, level: 100 });
  expect(offers.getDialogInfo(26, 100)).not.toBeNull();
  expect(offers.getDialogInfo(26, 100)).toBeNull();
  for (const id of [3, 9, 22, 30, 40]) expect(offers.getDialogInfo(id, 100, true)).toBeNull();
});

test('shows the red packet of an invitation link first, and once', async () => {
  SwitchControl.skyShareRedLoginClick = true;
  const offers = new HallPopQueueControl();
  await offers.changeShowQuene();
  await offers.changeShowQuene();
  expect(popQueueIns.queue.map(({ layer_class }) => layer_class)).toEqual([apc.SkyRedPacketDialog]);
});

test('shows no lobby offers on the farm', () => {
  vi.spyOn(ui, 'waitsOpen').mockResolvedValue({ isValid: true } as never);
  new HallPopQueueControl().loginShow(1);
  const waiting = (scene: number): number => {
    game.SCENE = scene;
    popQueueIns.tryOpenPopup();
    return popQueueIns.getQueueSize();
  };
  expect([waiting(7), waiting(0)]).toEqual([3, 2]);
});

test('delays offers while the player is tapping in the lobby', async () => {
  await lobby.open();
  const { btn_bag, btn_more, btn_setting } = lobby.hall.bottom;
  const shown = (): unknown[] => ui.getDialogs().map(({ constructor }) => constructor);
  const offer = async (seconds: number): Promise<unknown[]> => {
    popQueueIns.clear();
    ui.closeAllDialog();
    await lobby.run(0.5);
    popQueueIns.appendOffer(apc.FlashSaleDialog, 2);
    popQueueIns.appendOffer(apc.PrivilegeCenterDialog, 1);
    popQueueIns.tryOpenPopUpNoWaits();
    await lobby.run(seconds);
    lobby.stage.tap(btn_bag);
    await lobby.run(2);
    return shown();
  };
  expect(await offer(0)).toEqual([PackDialog]);
  expect(await offer(0.3)).toEqual([PackDialog]);
  // The offer is still loading its data when the player taps.
  const { net } = lobby.room;
  net.latency = 400;
  expect(await offer(0.2)).toEqual([PackDialog]);
  net.latency = 0;
  // The offer opens as soon as the player closes the other dialog, also if that was opened first.
  popQueueIns.clear();
  ui.closeAllDialog();
  await lobby.run(0.5);
  net.latency = 400;
  lobby.stage.tap(btn_more);
  await lobby.run(0.5);
  popQueueIns.appendOffer(apc.FlashSaleDialog, 1);
  popQueueIns.tryOpenPopUpNoWaits();
  await lobby.run(0.2);
  lobby.stage.tap(btn_setting);
  await lobby.run(2);
  expect(shown()).toEqual([SettingDialog]);
  ui.closeAllDialog();
  await lobby.run(2);
  expect(shown()).toEqual([apc.FlashSaleDialog]);
  net.latency = 0;
  // An offer that has been open for a while closes with a tap beside it, and the next one opens.
  expect(await offer(1.5)).toEqual([apc.PrivilegeCenterDialog]);
  // An offer that follows another one also gives way to an early tap.
  popQueueIns.appendOffer(apc.FlashSaleDialog, 1);
  ui.close(ui.get(apc.PrivilegeCenterDialog!)!);
  await lobby.run(0.3);
  expect(shown()).toEqual([apc.FlashSaleDialog]);
  lobby.stage.tap(btn_bag);
  await lobby.run(2);
  expect(shown()).toEqual([PackDialog]);
  // An offer isn't opened while the player is going to the farm.
  ui.closeAllDialog();
  await lobby.run(0.5);
  popQueueIns.appendOffer(apc.FlashSaleDialog, 1);
  popQueueIns.tryOpenPopUpNoWaits();
  await lobby.run(1);
  expect(shown()).toEqual([apc.FlashSaleDialog]);
  popQueueIns.clearUI();
  await lobby.run(1);
  expect(shown()).toEqual([]);
});
