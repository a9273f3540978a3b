import { expect, test } from 'vitest';
import type { Node } from '#engine';
import { touches } from '#client/engine/touch.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { askForGoods } from '../hint/askForGoods.ts';
import { TestFarm } from '../testing.ts';
import { FactoryView } from '../view_factory/FactoryView.ts';
import { ExtendDialog, ExtendType } from './ExtendDialog.ts';
import { PathWayDialog } from './PathWayDialog.ts';
import { WarehouseDialog } from './WarehouseDialog.ts';

const [WHEAT, CORN, GOLD, SUGAR, FULL] = [11_001, 11_002, 10_003, 15_200, 85];

test('one good after the other is sold', async () => {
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
}, 60_000);

test('a double tap does what its first half does', async () => {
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
}, 60_000);

test('who buys a material with a full warehouse finds himself in it, and can sell something', async () => {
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
}, 60_000);

test('what one factory lacks is found in another one', async () => {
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
}, 60_000);

test('the second tap of a double tap on what is built spends no materials', async () => {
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
}, 60_000);
