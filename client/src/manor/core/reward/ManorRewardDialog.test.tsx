import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { instantiate, type Node, prefab, type Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { user } from '#client/core/data/WxUserData.ts';
import '#client/framework/index.ts';
import { audio } from '#client/framework/audio/audio-index.ts';
import { res } from '#client/framework/res/res-root.ts';
import { openGame, standIn } from '#client/framework/testing.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import '#client/hall/index.ts';
import '#client/room/index.ts';
import type { Stage } from '#engine/testing.ts';
import '../../../boot/Setup.ts';
import { rowsOf } from '#server/configs.ts';
import { AssetsMoney } from '../../../common/AssetsMoney.ts';
import { MoneyBar } from '../../../common/MoneyBar.tsx';
import { moduleDispatcher } from '../../../framework/res/ModuleDispatcher.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';
import { CoinType } from '../../../framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '../../../framework/view/flycoin/FlyCoinControl2.ts';
import { warehouseConfigTable } from '../../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ManorPlayer } from '../player/ManorPlayer.ts';
import { propTip } from '../tips/propTip.ts';
import { ManorRewardDialog } from './ManorRewardDialog.ts';
import { BtnType, type RewardEntry, UITransform } from './rewardInfo.ts';

let stage: Stage;
let bar: Node;
let layer: Prefab;

const own = (coin: number, diamond = 20): void => void Object.assign(user.updateNewRich, { coin, diamond });
const shown = (slot = 'nd_coinInfo'): string => bar.find(`${slot}/label`)!.label!.string;
const dialog = (): ManorRewardDialog => ui.get(ManorRewardDialog)!;
const cells = (): (string | undefined)[] =>
  dialog().sv_content.children.map((cell) => cell.find('icon_border/ltxt_rewardCount')?.label?.string);

/** Closes the dialog with a tap outside the rewards. */
async function goOn(): Promise<void> {
  stage.tap(dialog().nd_bgMask!);
  await stage.run(0.1);
}

async function show(propInfo: RewardEntry[], more: object = {}): Promise<void> {
  ManorRewardDialog.showUI({ propInfo, ...more });
  await stage.run(1);
}

beforeEach(async () => {
  for (const level of ['log', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  warehouseConfigTable.appendConfig(rowsOf('cfg_item'));
  stage = await openGame();
  UIDialog.clearOpenCache();
  popQueueIns.clear();
  game.SCENE = 0;
  new ManorPlayer(true);
  own(1000);
  forceUpdateMoney();
  const loading = res.load(R.common.overlay.flyCoin);
  await stage.run(0.1);
  layer = (await loading).value as Prefab;
  flyCoin2.init(layer);
  bar = instantiate(prefab(() => <MoneyBar slots={['coin', 'diamond']} y={340} />));
  stage.canvas.addChild(bar);
  own(1001);
  forceUpdateMoney(); // from here on, the bar counts up to new amounts
});
afterEach(() => {
  ui.closeAll();
  flyCoin2.ui?.node.destroy();
  flyCoin2.ui = null;
  res.release(layer);
  audio.stopAll();
  game.SCENE = -1;
  own(0, 0);
  forceUpdateMoney();
  warehouseConfigTable.datas.clear();
});

test('a reward flies into the money bar when the dialog closes, and the number counts up', async () => {
  own(31_001);
  const closed = vi.fn();
  const callBack = { callBack: closed };
  await show(
    [
      { id: 50, num: 30_000 },
      { id: 51, num: 2 },
    ],
    { dialogData: { callBack } },
  );
  expect(cells()).toEqual(['x3万', 'x2']);
  expect(stage.texts()).toContain('点击屏幕任意位置继续');
  expect(shown()).toBe('1,001');
  await goOn();
  expect([closed.mock.calls.length, shown()]).toEqual([1, '1,001']);
  await stage.run(1.6);
  const seen = new Set<string>();
  for (let i = 0; i < 30; i++) {
    await stage.run(1 / 60);
    seen.add(shown());
  }
  expect(seen.size).toBeGreaterThan(3);
  expect(shown()).toBe('3.1万');
});

test('shows rewards in turn, scrolls six of them, and flies a doubled one', async () => {
  const second = [50, 5, 2, 51, 52, 53].map((id) => ({ id, num: 1 }));
  const doubled = [{ id: 50, num: 10 }];
  const multipleGetFunc = (open: ManorRewardDialog): void => {
    doubled[0]!.num = 20;
    open.changeUI(UITransform.MULTIPLE_TO_OK);
  };
  await show(doubled, { dialogData: { btnType: BtnType.MULTIPLE, multiple: '双倍', callBack: { multipleGetFunc } } });
  await show(second);
  expect(ui.getAs(ManorRewardDialog)).toHaveLength(1);
  const fly = vi.spyOn(flyCoin2, 'batchShowManorFly');
  stage.tap(dialog().btn_multipleGet);
  await stage.run(0.5);
  expect([cells(), dialog().btn_multipleGet.active]).toEqual([['x20'], false]);
  await goOn();
  expect(fly.mock.calls[0]!.slice(0, 4)).toEqual([[CoinType.Coin], true, null, [20]]);
  await stage.run(1);
  expect([dialog().sv_reward.numItems, dialog().sv_content.children]).toEqual([6, []]);
});

test('without ads, both buttons take the plain reward and close the dialog', async () => {
  SwitchControl.hideAllAdvert = true;
  const normalGetFunc = vi.fn();
  await show([{ id: 5, num: 1 }], { dialogData: { btnType: BtnType.MULTIPLE, callBack: { normalGetFunc } } });
  stage.tap(dialog().btn_multipleGet);
  await stage.run(0.1);
  SwitchControl.hideAllAdvert = false;
  expect([normalGetFunc.mock.calls.length, ui.get(ManorRewardDialog)]).toEqual([1, null]);
});

test.each([
  [{ id: 52, num: 3, useCount: 3 }, '', '可使用3局'],
  [{ id: 52, num: '1-2' }, 'x1-2', ''],
  [{ id: 117, num: '2' }, `x${2 * (rowsOf('cfg_item').find(({ itemId }) => itemId === 117)?.count ?? 0)}`, ''],
  [{ id: 14005, cnt: 12_000 }, 'x1.2万', ''],
])('shows the reward %o as %s%s', async (entry, amount, hands) => {
  await show([entry]);
  const cell = dialog().sv_content.children[0]!;
  expect([cells()[0], cell.find('icon_border/lbl_useCount')!.label!.string]).toEqual([amount, hands]);
});

test.each([2, 6])('with %i rewards, a tap on one explains it and the next tap returns', async (count) => {
  await show(Array.from({ length: count }, (_, at) => ({ id: 50 + at, num: 1 })));
  const row = count < 6 ? dialog().sv_content : dialog().sv_reward.content!;
  const picture = row.children[0]!.find('icon_border/icon_item_on')!;
  stage.tap(picture);
  await stage.run(0.5);
  const { dec } = warehouseConfigTable.get(50)!;
  expect(stage.texts()).toContain(dec);
  const panel = ui.get(propTip)!.node.getChildByName('prop')!;
  expect(panel.toWorld().x - panel.width / 2).toBeGreaterThanOrEqual(0);
  stage.tap(ui.get(propTip)!.mask);
  await stage.run(0.1);
  expect([stage.texts().includes(dec), dialog().isValid]).toEqual([false, true]);
});

test('coins of several rewards land in order and call each callback once', async () => {
  const landed: number[] = [];
  own(2000);
  flyCoin2.showFly(CoinType.Coin, true, null, 1000, () => landed.push(1));
  await stage.run(0.2);
  own(3000);
  flyCoin2.showFly(CoinType.Coin, true, null, 1000, () => landed.push(2));
  await stage.run(1.5);
  own(3500);
  await stage.run(3);
  expect([landed, shown()]).toEqual([[1, 2], '3,500']);
});

test('closing a screen while coins fly loses neither callbacks nor coins', async () => {
  const landed = vi.fn();
  own(5000);
  flyCoin2.showFly(CoinType.Coin, true, null, 1, landed);
  await stage.run(0.5);
  bar.destroy();
  await stage.run(3);
  expect([landed.mock.calls.length, user.userAssetsUi.coin]).toEqual([1, 5000]);
  own(6000);
  flyCoin2.showFly(CoinType.Coin, true, null, 1, landed);
  expect([landed.mock.calls.length, user.userAssetsUi.coin]).toEqual([2, 6000]);
  expect(flyCoin2.ui!.coinMap.get(flyCoin2.getNowKey())?.get(CoinType.Coin)).toEqual([]);
});

test('a closed money bar returns its coins to the bar below', async () => {
  const over = instantiate(prefab(() => <MoneyBar slots={['coin']} />));
  stage.canvas.addChild(over);
  over.destroy();
  await stage.run(0.1);
  const landed = vi.fn();
  flyCoin2.showFly(CoinType.Coin, true, null, 1, landed);
  await stage.run(0.5);
  expect(landed).not.toHaveBeenCalled();
  await stage.run(2);
  expect(landed).toHaveBeenCalledOnce();
});

test('queues a reward that arrives while another one closes', async () => {
  await show([{ id: 50, num: 1 }]);
  ui.close(dialog());
  ManorRewardDialog.showUI({ propInfo: [{ id: 51, num: 7 }] });
  await stage.run(1);
  expect(cells()).toEqual(['x7']);
});

test("the farm's currencies do not fly outside the farm", () => {
  const landed = vi.fn();
  apc.manorPlayer!.warehouse.refreshWares([{ id: 10000, cnt: 70 }]);
  expect(apc.manorPlayer!.warehouse.moneyNum).toBe(0);
  flyCoin2.showFly(CoinType.Money, true, null, 70, landed);
  expect([landed.mock.calls.length, apc.manorPlayer!.warehouse.moneyNum]).toEqual([1, 70]);
});

test('the money bar opens the shop unless purchases are hidden', () => {
  const showShop = vi.spyOn(moduleDispatcher, 'showShop').mockResolvedValue(true);
  const money = bar.getComponent(AssetsMoney)!;
  standIn('gameShop', {});
  SwitchControl.varsionShield = 1;
  money._joinToShop(1);
  expect(showShop).not.toHaveBeenCalled();
  SwitchControl.varsionShield = 0;
  stage.tap(money.nd_diamondInfo!);
  expect(showShop).toHaveBeenCalledWith(1);
  SwitchControl.varsionShield = 1;
});

test('scrolling nine rewards keeps the dialog open, and a tap between them closes it', async () => {
  await show([50, 5, 2, 51, 52, 53, 55, 104, 119].map((id) => ({ id, num: 1 })));
  const { sv_reward } = dialog();
  stage.drag(sv_reward, { x: -200, y: 0 });
  await stage.run(1);
  expect(dialog().isValid).toBe(true);
  stage.tap(sv_reward.content!.children[3]!.find('ltxt_rewardWrite')!);
  await stage.run(0.1);
  expect(ui.get(ManorRewardDialog)).toBeNull();
});
