import { expect, test } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { warehouseGrowConfigTable } from '../../generated/WarehouseGrowConfigTable/WarehouseGrowConfigTable.ts';
import { TestFarm } from '../testing.ts';
import { FarmDialog } from '../view_farm/FarmDialog.ts';
import { ExtendDialog } from '../view_warehouse/ExtendDialog.ts';
import { WarehouseDialog } from '../view_warehouse/WarehouseDialog.ts';
import { HintDialog, HintDialogUI, HintType } from './HintDialog.ts';

const { ChickenFarm } = BuildingID;
const [WHEAT, EGG, GOLD] = [11_001, 13_004, 10_003];
const has = (id: number): number => apc.manorPlayer!.warehouse.get(id).count;

test('an egg without room in the warehouse waits until the warehouse is enlarged', async () => {
  const farm = await TestFarm.open({ exp: 40_000, buildings: [{ id: ChickenFarm, m: 84, n: 61 }] });
  farm.server.run(() => {
    farm.player.data('barns')['84,61'] = [{ trough: 1, end: 1 }];
    const materials = Object.fromEntries(warehouseGrowConfigTable.getPropsByType(2));
    Object.assign(farm.player.data('bag'), materials, { [WHEAT]: 85 });
  });
  void apc.manorPlayer!.warehouse.lateInit();
  await farm.look(ChickenFarm);
  farm.stage.tap(farm.view(ChickenFarm));
  await farm.run(1);
  farm.stage.tap(ui.get(FarmDialog)!.tanks[0]!.btn_act);
  await farm.run(1);
  expect(has(EGG)).toBe(0);
  farm.stage.tap(ui.get(HintDialog)!.btn_extend);
  await farm.run(1);
  farm.stage.tap(ui.get(ExtendDialog)!.btn_increase);
  await farm.run(1);
  expect([has(EGG), ui.get(HintDialog)]).toEqual([1, null]);
});

test('offers to sell goods when the largest warehouse is full', async () => {
  const farm = await TestFarm.open({ exp: 40_000 });
  farm.server.run(() => (farm.player.data('store').level = warehouseGrowConfigTable.getAllGrowInfo().length));
  void apc.manorPlayer!.warehouse.lateInit();
  await farm.run(1);
  void HintDialogUI.show(HintType.SPACE, {});
  await farm.run(1);
  farm.stage.tap(ui.get(HintDialog)!.btn_extend);
  await farm.run(1);
  expect(ui.getDialogs().map(({ constructor }) => constructor)).toEqual([WarehouseDialog]);
});

test('a double tap buys a missing item only once, for its price in gold bars', async () => {
  const farm = await TestFarm.open({ exp: 500, bag: { [GOLD]: 20 } });
  const gold = has(GOLD);
  let bought = 0;
  void HintDialogUI.show(HintType.PRODUCT, { id: EGG, count: 3, cb: () => bought++ });
  await farm.run(1);
  const { btn_buy } = ui.get(HintDialog)!;
  farm.stage.tap(btn_buy);
  farm.stage.tap(btn_buy);
  await farm.run(1);
  expect([has(EGG), gold - has(GOLD), bought]).toEqual([3, 12, 1]);
});
