import { expect, test } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import { WarehouseID } from '#protocol/items.ts';
import { award } from '#server/goods.ts';
import { moduleDispatcher } from '../../../../framework/res/ModuleDispatcher.ts';
import { BuildingID } from '../../../../generated/BuildingConfigTable/BuildingID.ts';
import { TestFarm } from '../../../testing.ts';
import { ManorMapUI } from './ManorMapUI.ts';

test('folds the row of buttons and keeps it folded when a feature opens', async () => {
  const farm = await TestFarm.open({ exp: 20_000 });
  const { func } = ui.get(ManorMapUI)!.manorBottomUI;
  const shown = (): string[] => func.btnLayout.children.filter(({ active }) => active).map(({ name }) => name);
  const all = shown();
  expect(all).toEqual(expect.arrayContaining(['btn_friend', 'btn_wareHouse', 'btn_dress']));

  farm.stage.tap(func.btn_spread);
  await farm.run(0.2);
  const width = func.nd_bgBottom.width;
  const [id, feature] = [...apc.manor!.featureMgr.moduleInfo][0]!;
  apc.manor!.featureMgr.moduleInfo.set(id, { ...feature });
  await farm.run(0.2);
  expect(shown()).toEqual(['btn_spread', 'btn_porker', 'btn_build']);

  farm.stage.tap(func.btn_spread);
  await farm.run(0.2);
  expect(shown()).toEqual(all);
  expect(func.nd_bgBottom.width).toBeGreaterThan(width);
});

test('a second tap on a hidden button does not reach the map behind it', async () => {
  const farm = await TestFarm.open({ exp: 20_000, buildings: [{ id: BuildingID.ChickenFarm, m: 84, n: 61 }] });
  const { func } = ui.get(ManorMapUI)!.manorBottomUI;
  await farm.look(BuildingID.ChickenFarm);
  const [button, farmyard] = [func.btn_spread, farm.view(BuildingID.ChickenFarm)].map((node) => node.toWorld());
  const { camera } = apc.manorMap!.view!;
  camera!.changePosition({ x: button!.x - farmyard!.x, y: button!.y - farmyard!.y });
  await farm.run(0.2);

  farm.stage.tap(func.btn_spread);
  func.node.active = false;
  farm.stage.tap(farm.view(BuildingID.ChickenFarm));
  await farm.run(1);
  expect(ui.getDialogs()).toEqual([]);
  farm.stage.tap(farm.view(BuildingID.ChickenFarm));
  await farm.run(1);
  expect(ui.getDialogs()).toHaveLength(1);
});

test('suggests a card game only after the player has earned beans on the farm', async () => {
  const farm = await TestFarm.open({ exp: 20_000 });
  const suggests = () => ui.get(ManorMapUI)!.manorBottomUI.func.nd_landlordTips.active;
  const earn = async (): Promise<void> => {
    farm.server.run(() => award(farm.player, [{ id: WarehouseID.Bean, num: 300_000 }]));
    await farm.run(1);
  };
  const leaving = apc.manor!.exit();
  await farm.run(2);
  await leaving;
  await earn();
  const entering = moduleDispatcher.toManor();
  await farm.run(4);
  await entering;
  expect(suggests()).toBe(false);

  await earn();
  apc.manorPlayer!.warehouse.refreshBean();
  await farm.run(0.2);
  expect(suggests()).toBe(true);
});
