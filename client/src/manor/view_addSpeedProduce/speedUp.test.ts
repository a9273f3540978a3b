import { expect, test } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import { warehouseLoads } from '#server/goods.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import type { FarmlandBuilding } from '../core/map/mods/building/src/farmland/FarmlandBuilding.ts';
import { TestFarm } from '../testing.ts';
import { CargoStoreNewDialog } from '../view_cargoStoreNew/CargoStoreNewDialog.ts';
import { FarmDialog } from '../view_farm/FarmDialog.ts';
import { manorAddSpeedHelper } from './ManorAddSpeedHelper.ts';
import { ManorAddSpeedProduceDialog } from './ManorAddSpeedProduceDialog.ts';
import { ManorAddSpeedTipsDialog } from './ManorAddSpeedTipsDialog.ts';

const { Farmland, Goods, ChickenFarm } = BuildingID;
const [WHEAT, EGG, FEED, GOLD] = [11_001, 13_004, 13_001, 10_003];
const has = (id: number): number => apc.manorPlayer!.warehouse.get(id).count;

test('speeds up and harvests several fields with the last free speed-ups, then offers the orders', async () => {
  const farm = await TestFarm.open({ exp: 500, bag: { [GOLD]: 50 }, buildings: [{ id: Goods, m: 84, n: 61 }] });
  farm.server.run(() => {
    farm.player.data('speedUps').used['4 1'] = 7;
    farm.player.data('station').orders[0]!.needs = [{ id: WHEAT, num: 4 }];
  });
  apc.manorPlayer!.manorFreeSpeed.setUseCntByType(4, 1, 7);
  void apc.manorPlayer!.cargo.initBuildedDeliveryOrderNum();
  for (const field of apc.manorMap!.getItemsByType(Farmland) as FarmlandBuilding[]) {
    void field.commandPlantingRequest(1);
    await farm.run(0.2);
  }
  void ui.waitsOpen(ManorAddSpeedProduceDialog, { targetProduceId: 1, targetSelect: 0 });
  await farm.run(1);
  const dialog = ui.get(ManorAddSpeedProduceDialog)!;
  expect([dialog.list.numItems, dialog.lbl_gold.string]).toEqual([1, '0']);
  farm.stage.tap(dialog.btn_all);
  await farm.run(0.2);
  expect([dialog.lbl_gold.string, farm.stage.texts().includes('一键取消')]).toEqual(['3', true]);
  const gold = has(GOLD);
  farm.stage.tap(dialog.btn_speed);
  farm.stage.tap(dialog.btn_speed);
  await farm.run(6);
  expect([gold - has(GOLD), has(WHEAT), dialog.nd_empty.active]).toEqual([3, 4, true]);
  farm.stage.tap(ui.get(ManorAddSpeedTipsDialog)!.btn_sure);
  await farm.run(1);
  expect(ui.get(CargoStoreNewDialog)).not.toBeNull();
});

test('a double tap speeds up only once', async () => {
  const farm = await TestFarm.open({ exp: 500, bag: { [GOLD]: 50 } });
  for (const field of apc.manorMap!.getItemsByType(Farmland) as FarmlandBuilding[]) {
    void field.commandPlantingRequest(1);
    await farm.run(0.2);
  }
  void ui.waitsOpen(ManorAddSpeedProduceDialog, { targetProduceId: 1, targetSelect: 0 });
  await farm.run(1);
  const { btn_speed } = ui.get(ManorAddSpeedProduceDialog)!;
  for (const left of [3, 3]) {
    farm.stage.tap(btn_speed);
    await farm.run(0.2);
    expect(manorAddSpeedHelper.groups[0]!.producers).toHaveLength(left);
  }
});

test('speeds up eating hens from their farm and collects the eggs', async () => {
  const buildings = [{ id: ChickenFarm, m: 84, n: 61 }];
  const farm = await TestFarm.open({ exp: 5000, bag: { [GOLD]: 50, [FEED]: 2 }, buildings });
  farm.server.run(() => (farm.player.data('barns')['84,61'] = [1, 2].map((trough) => ({ trough, end: 0 }))));
  await farm.look(ChickenFarm);
  farm.stage.tap(farm.view(ChickenFarm));
  await farm.run(1);
  const tap = async (trough: number) => {
    farm.stage.tap(ui.get(FarmDialog)!.tanks[trough]!.btn_act);
    await farm.run(1);
  };
  for (const step of [0, 1, 0]) await tap(step);
  const { farmTips } = ui.get(FarmDialog)!;
  for (const button of [farmTips.btn_buy, farmTips.btn_gold]) {
    farm.stage.tap(button);
    await farm.run(0.6);
  }
  await farm.run(1);
  const dialog = ui.get(ManorAddSpeedProduceDialog)!;
  expect([manorAddSpeedHelper.dataType, dialog.lbl_gold.string]).toEqual([1, '4']);
  farm.stage.tap(dialog.btn_speed);
  await farm.run(2);
  expect([has(EGG), dialog.list.numItems]).toEqual([1, 1]);
  await farm.run(4);
  expect(apc.manorPlayer!.exp).toBe(farm.server.run(() => farm.player.data('farm').exp));
});

test('only eggs that fit into the warehouse fly there after a speed-up', async () => {
  const farm = await TestFarm.open({
    exp: 5000,
    bag: { [GOLD]: 50 },
    buildings: [{ id: ChickenFarm, m: 84, n: 61 }],
  });
  farm.server.run(() => {
    const end = farm.server.clock.now() + 600_000;
    farm.player.data('barns')['84,61'] = [1, 2].map((trough) => ({ trough, end }));
    const [used, room] = warehouseLoads(farm.player);
    farm.player.data('bag')[WHEAT] = room - used - 1;
  });
  await farm.reload();
  void ui.waitsOpen(ManorAddSpeedProduceDialog, { targetSelect: 1 });
  await farm.run(1);
  const { btn_all, btn_speed } = ui.get(ManorAddSpeedProduceDialog)!;
  farm.stage.tap(btn_all);
  farm.stage.tap(btn_speed);
  const flown = new Set<string>();
  for (let i = 0; i < 10; i++) {
    await farm.run(0.2);
    for (const text of farm.stage.texts()) if (text.startsWith('+')) flown.add(text);
  }
  expect([has(EGG), [...flown]]).toEqual([1, ['+1']]);
});
