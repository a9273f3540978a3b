import { expect, test } from 'vitest';
import valley from '#assets/gameJson-assets/configs/defaultTerrain.json' with { type: 'json' };
import { ui } from '#client/framework/ui/ui-root.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { WarehouseID } from '#protocol/items.ts';
import { fits } from '../../../server/farm/land.ts';
import { buildingConfigTable } from '../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildingID } from '../generated/BuildingConfigTable/BuildingID.ts';
import { mainSocket } from '../net/websocket/TovrakSocketClient.ts';
import { iso, IsoRect, IsoVec } from './core/map/common/IsometricUtils.ts';
import { ManorBuildingCat } from './core/map/mods/builder/view/buildRules.ts';
import { ManorBuildMoveView } from './core/map/mods/builder/view/ManorBuildMoveView.ts';
import { ManorBuildSelectInfoListItem } from './core/map/mods/builder/view/ManorBuildSelectInfoListItem.ts';
import { ManorBuildSelectView } from './core/map/mods/builder/view/ManorBuildSelectView.ts';
import { ManorBuildTypeSelectView } from './core/map/mods/builder/view/ManorBuildTypeSelectView.ts';
import { ManorEditMode } from './core/map/mods/edit_mode/modes.ts';
import { footprint } from './core/map/src/ManorMap.ts';
import { ManorMapItemState } from './core/map/src/ManorMapItem.ts';
import { SkipID, skipManager } from './core/skip/SkipManager.ts';
import { TestFarm } from './testing.ts';
import { RecruitView } from './view_staff/RecruitView.ts';
import { StaffInfo } from './view_staff/StaffInfo.ts';
import { StaffUpperLimitDialog } from './view_staff/StaffUpperLimitDialog.ts';

const { CherryTree, ChickenFarm, Farmland, FeedFactory, HouseOne, LuckyHouse, WaterLilyOne } = BuildingID;

test('keeps a moved building in place until the server confirms the move', async () => {
  const farm = await TestFarm.open({ exp: 5000, buildings: [{ id: ChickenFarm, m: 84, n: 61 }] });
  const map = apc.manorMap!;
  const hens = farm.item(ChickenFarm);
  void map.view!.emm!.enterItemEditMode(hens);
  await farm.run(1);
  const to = (m: number, n: number): IsoRect => new IsoRect().fromVec(m, n, m + 1, n + 1);
  map.buildEditManager.moveTo(to(78, 64));
  void map.buildEditManager.saveItemEdit();
  map.buildEditManager.moveTo(to(78, 67));
  await farm.run(1.5);
  expect(hens.isoRect).toMatchObject({ mMin: 78, nMin: 64 });
});

test('client and server agree on where a building may stand', async () => {
  const farm = await TestFarm.open({ exp: 5000, buildings: [{ id: ChickenFarm, m: 84, n: 61 }] });
  const { m: m0, n: n0, rows } = valley;
  const cells = rows
    .flatMap((row, i) => Array.from(row, (_, j) => [m0 + i, n0 + j] as const))
    .filter((_, i) => i % 7 === 0);
  for (const id of [HouseOne, LuckyHouse, FeedFactory, WaterLilyOne]) {
    const item = apc.manorMap!.instantiateItem(-1, id);
    const { width, height } = footprint(id, 0, iso.v2())!;
    const mayStand = ([m, n]: readonly [number, number]): boolean =>
      !item.checkAttackItem(new IsoRect().fromSize(new IsoVec(m, n), { width, height })).isIntersect;
    const allowed = cells.filter(mayStand);
    expect(allowed.length).toBeGreaterThan(0);
    expect(allowed).toEqual(farm.server.run(() => cells.filter(([m, n]) => fits(farm.player, { id, m, n }))));
  }
});

test('marks the cells red at once when the screen has no free place for a building', async () => {
  const farm = await TestFarm.open({ exp: 5000 });
  const { camera, emm } = apc.manorMap!.view!;
  camera!.controller.moveToByIso(new IsoVec(75, 45), 0);
  await farm.run(0.5);
  void emm!.enterItemPrepareMode(WaterLilyOne);
  await farm.run(1);
  const { nowEditItem, isIntersect } = apc.manorMap!.buildEditManager;
  const [cell] = nowEditItem!.viewRoot!.node.getChildByName('prepareView')!.children;
  expect([isIntersect, cell!.color]).toEqual([true, 0xff3b30]);
});

test('builds and charges a house once when the reply is lost with the connection', async () => {
  const farm = await TestFarm.open({ exp: 5000, bag: { [WarehouseID.Money]: 1000 } });
  void apc.manorMap!.view!.emm!.enterItemPrepareMode(HouseOne);
  await farm.run(1.5);
  const house = apc.manorMap!.buildEditManager.nowEditItem!;
  farm.net.frozen = true;
  farm.stage.tap(ui.get(ManorBuildMoveView)!.btn_confirm);
  await farm.run(2);
  expect(waits.isShown).toBe(true);
  farm.net.frozen = false;
  farm.net.cut();
  void mainSocket.reconnect();
  await farm.run(4);
  expect(waits.isShown).toBe(false);
  // The next house is ready to be placed.
  expect(apc.manorMap!.buildEditManager.nowEditItem === house).toBe(false);
  expect(house.state).toBe(ManorMapItemState.Building);
  const houses = farm.server.run(() => farm.player.data('land').buildings.filter(({ id }) => id === HouseOne));
  // The farm starts with one house.
  expect(houses).toHaveLength(2);
});

test('shows a house that the server has already built after a reconnect', async () => {
  const farm = await TestFarm.open({ exp: 5000, bag: { [WarehouseID.Money]: 1000 } });
  const map = apc.manorMap!;
  void map.view!.emm!.enterItemPrepareMode(HouseOne);
  await farm.run(1.5);
  const { mMin: m, nMin: n } = map.buildEditManager.nowEditItem!.isoRect;
  farm.server.run(() => farm.player.data('land').buildings.push({ id: HouseOne, m, n }));
  farm.net.cut();
  void mainSocket.reconnect();
  await farm.run(3);
  farm.stage.tap(ui.get(ManorBuildMoveView)!.btn_confirm);
  await farm.run(2);
  expect(map.view!.emm!.inNoneMode).toBe(true);
  expect(map.getItem(iso.toBitvec(m, n))?.state).toBe(ManorMapItemState.Idle);
});

test('a tap on another building moves that one with the same buttons', async () => {
  const farm = await TestFarm.open({ exp: 5000, buildings: [{ id: ChickenFarm, m: 84, n: 61 }] });
  await farm.look(ChickenFarm);
  void apc.manorMap!.view!.emm!.enterItemEditMode(farm.item(CherryTree));
  await farm.run(1);
  await farm.look(ChickenFarm);
  farm.stage.tap(farm.view(ChickenFarm));
  await farm.run(2);
  expect(apc.manorMap!.buildEditManager.nowEditItem).toBe(farm.item(ChickenFarm));
  farm.stage.tap(ui.get(ManorBuildMoveView)!.btn_cancel);
  await farm.run(1);
  expect([apc.manorMap!.view!.emm!.inNoneMode, ui.get(ManorBuildMoveView)]).toEqual([true, null]);
});

test('leaving the road editor for another screen does not reopen the build menu', async () => {
  const farm = await TestFarm.open({ exp: 5000 });
  const { emm } = apc.manorMap!.view!;
  void emm!.enterSelect(ManorEditMode.RoadEditMode, true);
  await farm.run(1);
  void apc.manorPlayer!.exitAllMode();
  await farm.run(1);
  expect([emm!.inNoneMode, ui.get(ManorBuildSelectView) === null]).toEqual([true, true]);
});

test('closes the offer of new land when the player leaves the farm', async () => {
  const farm = await TestFarm.open({ exp: 5000 });
  const [id] = apc.manorMap!.land.landFlag.keys();
  void skipManager.skip(SkipID.LandExpandDialog, { id });
  await farm.run(1);
  expect(ui.getDialogs()).toHaveLength(1);
  void apc.manor!.exit();
  await farm.run(1);
  expect(ui.getDialogs()).toHaveLength(0);
});

test('a double tap on a building category does not close its list', async () => {
  const farm = await TestFarm.open({ exp: 5000 });
  void apc.manorMap!.view!.emm!.enterItemSelectMode();
  await farm.run(1);
  farm.stage.tap(ui.get(ManorBuildTypeSelectView)!.nd_types.children[0]!);
  await farm.run(0.15);
  const list = ui.get(ManorBuildSelectView)!;
  for (const shown of [list, null]) {
    farm.stage.tap(list.nd_mask);
    await farm.run(0.5);
    expect(ui.get(ManorBuildSelectView)).toBe(shown);
  }
});

test('the population limit that a house needs includes houses under construction', async () => {
  const work = { start: 0, end: Number.MAX_SAFE_INTEGER };
  const farm = await TestFarm.open({ exp: 5000, buildings: [{ id: HouseOne, m: 84, n: 61, work }] });
  const { population } = buildingConfigTable.getBuildDataByType(HouseOne)!;
  apc.manorPlayer!.staff.refreshStaffCount(5, 5 + population);
  void apc.manorMap!.view!.emm!.enterItemSelectMode(ManorBuildingCat.Living, true);
  await farm.run(1);
  const card = ui.get(ManorBuildSelectView)!.list.getItemByListId(0)!;
  expect(card.getComponent(ManorBuildSelectInfoListItem)!.red_point.active).toBe(false);
  farm.stage.tap(card);
  await farm.run(1);
  expect(ui.get(StaffUpperLimitDialog)!.lbl_num.string).toBe(String(5 + 2 * population));
});

test.each([FeedFactory, Farmland])('the button for more people at building %i leads to the houses', async (id) => {
  const farm = await TestFarm.open({ exp: 5000, buildings: [{ id: FeedFactory, m: 84, n: 61 }] });
  await farm.look(id);
  farm.stage.tap(farm.view(id));
  await farm.run(1);
  farm.stage.tap(ui.stage.getComponentInChildren(StaffInfo)!.btn_recruit);
  await farm.run(1);
  farm.stage.tap(ui.get(RecruitView)!.btn_recruit);
  await farm.run(1);
  expect(ui.layers.map(({ constructor }) => constructor).slice(1)).toEqual([ManorBuildSelectView]);
});
