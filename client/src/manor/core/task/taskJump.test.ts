import { expect, test } from 'vitest';
import { game } from '#client/core/data/GameData.ts';
import { tableModel } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { GamePattern } from '#protocol/cards.ts';
import { Scene } from '#protocol/numbers.ts';
import { tableOf } from '../../../../../server/tables/testing.ts';
import { BuildingID } from '../../../generated/BuildingConfigTable/BuildingID.ts';
import { TestFarm } from '../../testing.ts';
import { FactoryView } from '../../view_factory/FactoryView.ts';
import { FarmDialog } from '../../view_farm/FarmDialog.ts';
import { FriendsDialog } from '../../view_friends/FriendsDialog.ts';
import { PlantView } from '../../view_plant/PlantView.ts';
import type { FarmlandBuilding } from '../map/mods/building/src/farmland/FarmlandBuilding.ts';
import { SkipID } from '../skip/SkipManager.ts';
import { ManorTaskTarget } from './ManorTask.ts';
import { canFarm, jumpTo } from './taskJump.ts';

/** Task "harvest wheat once", and the seed. */
const HARVEST = 3;
const WHEAT = 1;

test('a task opens its building, or finishes it when its construction time is over', async () => {
  const farm = await TestFarm.open({
    exp: 5000,
    buildings: [
      { id: BuildingID.DairyFarm, m: 40, n: 40 },
      { id: BuildingID.HouseTwo, m: 46, n: 40, work: { start: 0, end: 1 } },
    ],
  });
  await farm.look(BuildingID.Compound);
  void jumpTo({ skipType: ManorTaskTarget.Feeding, skip: BuildingID.DairyFarm });
  await farm.run(2);
  expect(ui.get(FarmDialog)).not.toBeNull();

  ui.closeAs(FarmDialog);
  void jumpTo({ skipType: ManorTaskTarget.Build, skip: BuildingID.HouseTwo });
  await farm.run(2);
  expect(
    farm.server.run(() => farm.player.data('land').buildings.find(({ id }) => id === BuildingID.HouseTwo)),
  ).not.toHaveProperty('work');
});

test('a factory task selects the construction site first and opens the finished factory later', async () => {
  const site = { id: BuildingID.FeedFactory, m: 40, n: 40, work: { start: 0, end: 1 } };
  const farm = await TestFarm.open({ exp: 5000, buildings: [site] });
  const go = async () => {
    void jumpTo({ skipType: ManorTaskTarget.Production, skip: BuildingID.FeedFactory });
    await farm.run(2);
  };
  const sites = () => farm.server.run(() => farm.player.data('land').buildings.filter(({ work }) => work));
  expect(sites()).toHaveLength(1);
  await go();
  expect([ui.get(FactoryView), sites()]).toEqual([null, []]);
  await go();
  expect(ui.get(FactoryView)).not.toBeNull();
});

test('a land task leads to the plot being opened, not to the next one for sale', async () => {
  const farm = await TestFarm.open({ exp: 5000 });
  const [id = 0] = apc.manorMap!.land.landFlag.keys();
  const land = () => farm.server.run(() => structuredClone(farm.player.data('land')));
  farm.server.run(() => farm.player.data('land').opening.push({ id, start: 0, end: 1 }));
  await farm.reload();
  expect([land().opening.length, land().plots]).toEqual([1, []]);
  void jumpTo({ skipType: ManorTaskTarget.Extend, skip: 1 });
  await farm.run(2);
  expect([land().opening, land().plots]).toEqual([[], [id]]);
});

test('a harvest task leads to an empty field until enough fields grow its crop', async () => {
  const farm = await TestFarm.open();
  const task = apc.manorPlayer!.tasks!.get(HARVEST)!;
  const canHarvest = (maxCount: number) => canFarm(Object.assign(task, { progress: 0, maxCount }));
  const before = [canHarvest(1), canHarvest(2)];
  const sowing = (farm.item(BuildingID.Farmland) as FarmlandBuilding).commandPlantingRequest(WHEAT);
  await farm.run(0.5);
  await sowing;
  expect([before, canHarvest(1), canHarvest(2)]).toEqual([[true, true], false, true]);
});

test('does not leave a friend room between two hands', async () => {
  await TestFarm.open({ exp: 5000 });
  game.SCENE = Scene.Room;
  tableModel.gamePattern = GamePattern.FRIEND;
  expect((await jumpTo({ skipType: ManorTaskTarget.Planting, skip: -1 })).ok).toBe(false);
});

/** Goes from the farm to a table that still waits for players. */
async function toTable(farm: TestFarm): Promise<void> {
  void apc.manor!.exit(false);
  await farm.run(1);
  void socketSend.beginMatch(10);
  await farm.run(0.2);
  game.SCENE = Scene.Room;
}

test('leaving for the farm during matchmaking cancels the hand', async () => {
  const farm = await TestFarm.open({ exp: 5000 });
  await toTable(farm);
  const seat = () => farm.server.run(() => tableOf(farm.server, user.uid!));
  expect(seat()).toBeDefined();
  void jumpTo({ skipType: ManorTaskTarget.Planting, skip: -1 });
  await farm.run(8);
  expect([seat(), ui.get(PlantView)]).toEqual([undefined, expect.anything()]);
});

test('a player without a farm can go from a card table to the farm and stays there', async () => {
  const farm = await TestFarm.open({ isNew: true });
  farm.server.run(() => (farm.player.data('farm').name = ''));
  await toTable(farm);
  void jumpTo({ skipType: ManorTaskTarget.UI, skip: SkipID.CreateRoleDialog });
  await farm.run(8);
  expect([game.SCENE, farm.server.run(() => farm.player.data('farm').name)]).toEqual([
    Scene.Farm,
    expect.stringMatching(/./),
  ]);
});

test('a jump from the leaderboards also leaves the lobby', async () => {
  const farm = await TestFarm.open({ exp: 5000 });
  void apc.manor!.exit();
  await farm.run(2);
  void apc.GameRankShowCrl!.openGameRank();
  await farm.run(1);
  expect(game.SCENE).toBe(Scene.Rankings);
  void jumpTo({ skipType: ManorTaskTarget.Planting, skip: -1 });
  await farm.run(8);
  expect([game.SCENE, ui.get(PlantView)]).toEqual([Scene.Farm, expect.anything()]);
});

test('a jump to a market under construction leads to its site', async () => {
  const site = { id: BuildingID.Market, m: 40, n: 40, work: { start: 0, end: 1 } };
  const farm = await TestFarm.open({ exp: 5000, buildings: [site] });
  expect(await jumpTo({ skipType: ManorTaskTarget.UI, skip: SkipID.ManorShopDialog })).toMatchObject({ ok: true });
  await farm.run(2);
  expect(farm.server.run(() => farm.player.data('land').buildings.filter(({ work }) => work))).toEqual([]);
});

test('a jump for goods that friends can give opens the page for requests', async () => {
  const farm = await TestFarm.open();
  void jumpTo({ skipType: ManorTaskTarget.UI, skip: SkipID.FriendsDialog, skipSub: 2 });
  await farm.run(2);
  expect(ui.get(FriendsDialog)!.firstPanel).toBe(2);
});
