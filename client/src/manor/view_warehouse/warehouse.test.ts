import { expect, test } from 'vitest';
import type { Node } from '#engine';
import { farm as live } from '#client/core/data/farm.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerClass, UILayer } from '#client/framework/ui/UILayer.ts';
import { touches } from '#engine/touch.ts';
import { TipsDialog } from '../../common/mod/TipsDialog.ts';
import { SwitchControl } from '../../framework/utils/SwitchControl.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { askForGoods } from '../hint/askForGoods.ts';
import { TestFarm } from '../testing.ts';
import { EarningsDialog } from '../view_earnings/EarningsDialog.ts';
import { FactoryView } from '../view_factory/FactoryView.ts';
import { extendWarehouse } from './extend.ts';
import { ExtendDialog, ExtendType } from './ExtendDialog.ts';
import { PathWayDialog } from './PathWayDialog.ts';
import { WarehouseDialog } from './WarehouseDialog.ts';

const [WHEAT, CORN, GOLD, SUGAR, FULL] = [11_001, 11_002, 10_003, 15_200, 85];

test('sells several items one after the other', async () => {
  const farm = await TestFarm.open({ bag: { [WHEAT]: 1, [CORN]: 2 } });
  await ui.waitsOpen(WarehouseDialog);
  await farm.run(1);
  const dialog = ui.get(WarehouseDialog)!;
  for (let i = 0; i < 2; i++) {
    farm.stage.tap(dialog.list.getItemByListId(0)!.getChildByName('rack')!.children[0]!);
    await farm.run(0.5);
    farm.stage.tap(dialog.panel.btn_sell);
    await farm.run(1);
  }
  expect(farm.server.run(() => [WHEAT, CORN].map((id) => farm.player.data('bag')[id] ?? 0))).toEqual([0, 1]);
});

test('an item sold during a disconnect is gone after the reconnect and is not sold twice', async () => {
  const farm = await TestFarm.open({ bag: { [WHEAT]: 5 } });
  const dialog = (await ui.waitsOpen(WarehouseDialog))!;
  await farm.run(1);
  const cell = dialog.list.getItemByListId(0)!.getChildByName('rack')!.children[0]!;
  farm.stage.tap(cell);
  await farm.run(0.5);
  await farm.loseAnswer(dialog.panel.btn_sell);
  expect([cell.getChildByName('lbl_num')!.label!.string, dialog.nd_sell.active]).toEqual(['4', false]);
});

test('the second tap of a double tap does nothing in the warehouse', async () => {
  const bag = Object.fromEntries([...Array(6).keys()].flatMap((i) => [WHEAT + i, 14_005 + i].map((id) => [id, 3])));
  const farm = await TestFarm.open({ bag });
  const dialog = (await ui.waitsOpen(WarehouseDialog))!;
  await farm.run(1);
  const tapTwice = async (target: Node): Promise<boolean> => {
    const { x, y, width, height } = target.getBoundingBoxToWorld();
    for (let i = 0; i < 2; i++) {
      for (const touch of ['down', 'up'] as const) touches[touch](0, { x: x + width / 2, y: y + height / 2 });
      await farm.run(0.15);
    }
    await farm.run(1);
    return dialog.nd_sell.active;
  };
  expect(await tapTwice(dialog.list.getItemByListId(0)!.getChildByName('rack')!.children[2]!)).toBe(true);
  expect(await tapTwice(dialog.panel.btn_sell)).toBe(false);
});

test('buying a material with a full warehouse opens the warehouse to sell something', async () => {
  const farm = await TestFarm.open({ exp: 40_000, bag: { [WHEAT]: FULL, [GOLD]: 500 } });
  void apc.manorPlayer!.warehouse.lateInit();
  await farm.run(1);
  await ui.waitsOpen(WarehouseDialog);
  await farm.run(1);
  farm.stage.tap(ui.get(WarehouseDialog)!.btn_extend);
  await farm.run(1);
  const row = ui.get(ExtendDialog)!.list_item.getItemByListId(0)!;
  farm.stage.tap(row.getChildByName('btn_get')!);
  await farm.run(1);
  const ways = ui.get(PathWayDialog)!;
  const buy = ways.list.content.children.map((way) => way.getChildByName('btn_buy')!).find(({ active }) => active)!;
  farm.stage.tap(buy);
  await farm.run(3);
  expect(ui.getDialogs().map(({ constructor }) => constructor)).toEqual([WarehouseDialog]);
});

test('shows the price of the next level after an upgrade whose reply was lost', async () => {
  const farm = await TestFarm.open({ exp: 40_000, bag: { 14006: 9, 14007: 9, 14008: 9 } });
  void live.player!.warehouse.lateInit();
  await farm.run(1);
  const open = async (): Promise<ExtendDialog> => {
    void extendWarehouse({ complete: () => {} });
    await farm.run(1);
    return ui.get(ExtendDialog)!;
  };
  const { btn_increase, growCost } = await open();
  farm.net.latency = 300;
  farm.stage.tap(btn_increase);
  await farm.run(0.4);
  farm.net.down = true;
  farm.net.cut();
  await farm.run(25);
  farm.net.down = false;
  await farm.run(8);
  ui.closeAllDialog();
  await farm.run(1);
  expect(farm.server.run(() => farm.player.data('store').level)).toBe(2);
  expect((await open()).growCost).toEqual(growCost.map(([id, count]) => [id, count + 1]));
});

test.each<[string, type: LayerClass<UILayer>, before: string]>([
  ['the warehouse', WarehouseDialog, `0 / ${FULL}`],
  ['the income page', EarningsDialog, '会员(未获得)'],
])('buying a member card from %s shows its benefits there and then offers the pass', async (_, type, before) => {
  const farm = await TestFarm.open();
  SwitchControl.varsionShield = 0;
  const dialog = (await ui.waitsOpen(type))!;
  await farm.run(1);
  expect(farm.stage.texts()).toContain(before);
  const tap = async (button: Node): Promise<void> => {
    farm.stage.tap(button);
    await farm.run(2);
  };
  const offer =
    dialog instanceof WarehouseDialog ? dialog.nd_offer : (dialog as EarningsDialog).page.nd_monthCardBanner;
  await tap(offer.getChildByName('btn_open')!);
  const cards = ui.get(apc.PrivilegeCenterDialog!)!;
  await tap(cards.privilegeArr.at(-1)!.btn_buy);
  await tap(ui.get(TipsDialog)!.btn_common_sure);
  ui.close(cards);
  await farm.run(1);
  expect(farm.stage.texts()).not.toContain(before);
  expect(farm.stage.texts()).toContainEqual(expect.stringMatching(/^开通通行证/));
});

test('a factory that needs a product leads to the factory that makes it', async () => {
  const [bakery, sugarMill] = [BuildingID.Bakery, BuildingID.SugarFactory];
  const farm = await TestFarm.open({
    exp: 5000,
    buildings: [
      { id: bakery, m: 40, n: 40 },
      { id: sugarMill, m: 46, n: 40 },
    ],
  });
  void skipManager.skip(SkipID.BakeryMillDialog, { pos: farm.item(bakery).isoRect });
  await farm.run(1);
  askForGoods([{ id: SUGAR, cnt: 1 }], { target: ui.get(FactoryView)! });
  await farm.run(1);
  const ways = ui.get(PathWayDialog)!.list.content.children;
  farm.stage.tap(
    ways.find((way) => /制糖厂/.test(way.getChildByName('lbl_title')!.label!.string))!.getChildByName('btn_go')!,
  );
  await farm.run(2);
  expect(ui.get(FactoryView)?.extra).toHaveProperty('factoryId', sugarMill);
});

test('a double tap on a finished building does not spend materials', async () => {
  const [store, bolts] = [BuildingID.GeneralStore, 14_006];
  const farm = await TestFarm.open({
    bag: { [bolts]: 5, 14007: 5, 14008: 5 },
    buildings: [{ id: store, m: 46, n: 40, work: { start: 0, end: 1 } }],
  });
  const left = () => farm.server.run(() => farm.player.data('bag')[bolts]);
  void skipManager.skip(SkipID.ExtendDialog, { extendType: ExtendType.Building, buildID: farm.item(store).id });
  for (let i = 0; i < 20 && !ui.get(ExtendDialog); i++) await farm.run(0.05);
  farm.stage.tap(ui.get(ExtendDialog)!.btn_finish);
  await farm.run(1);
  expect(left()).toBe(5);
  farm.stage.tap(ui.get(ExtendDialog)!.btn_finish);
  await farm.run(1);
  expect(left()).toBe(4);
});
