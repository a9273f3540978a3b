import { expect, test } from 'vitest';
import { farm as live } from '#client/core/data/farm.ts';
import { Deed } from '../../../server/farm/deeds.ts';
import type { Player } from '../../../server/player.ts';
import { seeded } from '../../../server/random.ts';
import { BuildingID } from '../generated/BuildingConfigTable/BuildingID.ts';
import { manorFarm } from './core/animal/ManorFarm.ts';
import { countDataType } from './core/cargo/ManorCargoStoresType.ts';
import { manorFeedMill } from './core/factory/ManorFeedMill.ts';
import { CntType } from './core/freeSpeed/ManorFreeSpeed.ts';
import { iso, IsoVec } from './core/map/common/IsometricUtils.ts';
import { type FarmlandBuilding, FarmlandType } from './core/map/mods/building/src/farmland/FarmlandBuilding.ts';
import { HandleType } from './core/map/mods/land/ManorLandManager.ts';
import { footprint } from './core/map/src/ManorMap.ts';
import { type ManorMapItem, ManorMapItemState } from './core/map/src/ManorMapItem.ts';
import { SkinState } from './core/skin/ManorSkin.ts';
import { ETaskState } from './core/task/ManorTask.ts';
import { type ManorTasks, progressOf, targetOf } from './core/task/ManorTasks.ts';
import { TestFarm } from './testing.ts';

const { Farmland, FeedFactory, DairyFarm, Goods, HouseOne } = BuildingID;
const COW_FEED = 13_002;
/** The login sends beans and diamonds. */
const TOLD_BY_LOBBY: readonly number[] = [50, 5];

/** A reload counts as entering the farm, so tasks that count entries are left out. */
const tasksOf = ({ taskAllInfo, cfgTasks }: ManorTasks) =>
  [...taskAllInfo.values()]
    .filter(({ taskId }) => cfgTasks.get(taskId)!.row.targetType !== (Deed.Enter as number))
    .map((entry) => [entry.taskId, entry.state, progressOf(entry), targetOf(entry)]);

/** Everything that the client knows about the farm, except values that change with time. */
function knowledge() {
  const player = live.player!;
  const now = live.manor!.serverTime;
  const map = player.map!;
  const { warehouse, staff, cargo, tasks, skin, roleTitle, abilitys, manorFreeSpeed } = player;
  const thing = (item: ManorMapItem) => {
    const { type, state, direction, isoRect } = item;
    const { nowState, nowPlant, nowPlantState } = item as FarmlandBuilding;
    const cells = [isoRect.mMin, isoRect.nMin, isoRect.width, isoRect.height];
    return {
      type,
      state,
      direction,
      cells,
      ...(item.isFarmland && { nowState, nowPlantState, crop: nowPlant?.seedId }),
      ...(nowState === FarmlandType.Planting && { end: nowPlant?.endTime }),
    };
  };
  const sorted = (list: Iterable<unknown>): string[] => [...list].map((one) => JSON.stringify(one)).sort();
  const cellsOf = (layer: typeof map.road): string[] =>
    sorted([...layer.map].flatMap(([m, row]) => [...row].map(([n, id]) => [m, n, id])));
  const { beenExpandLand, expandingLand, isCanExpandLand } = map.land;
  return {
    role: [player.name, player.manorName, player.lv, player.gender],
    goods: sorted(
      [...warehouse.wares.values()]
        .filter(({ id, count }) => count > 0 && !TOLD_BY_LOBBY.includes(id))
        .map(({ id, count }) => [id, count]),
    ),
    room: [warehouse.wareHouseLv, warehouse.usedCapacity, warehouse.maxCapacity],
    people: [staff.nowStaffCount, staff.maxStaffCount],
    things: sorted([...map.getItems().values()].map(thing)),
    stored: sorted([...map.getAcceptItems()].flatMap(([type, items]) => items.map(() => type))),
    ground: cellsOf(map.terrain),
    roads: cellsOf(map.road),
    land: [sorted(beenExpandLand.keys()), sorted(expandingLand.values()), sorted(isCanExpandLand.keys())],
    mills: sorted(manorFeedMill.mills),
    animals: sorted(manorFarm.animalList),
    orders: sorted(cargo.ordersNew.map((order) => ({ ...order, endTime: order.endTime > now }))),
    counts: [cargo.orderCompleteNum, cargo.counts[countDataType.videoRefresh], cargo.staDayReward],
    tasks: [sorted(tasksOf(tasks!)), sorted(tasks!.taskActInfo), tasks!.actVals],
    worn: sorted([...skin.cfgSkins].filter(([, { state }]) => state === SkinState.Use).map(([id]) => id)),
    title: roleTitle.curPromotionID,
    known: sorted(abilitys.alls.map(({ subId, lv, exp }) => [subId, lv, exp])),
    freeSpeedUps: sorted(
      Object.entries(manorFreeSpeed.freeSpeedInfo).map(([key, counts]) => [key, counts[CntType.Used]]),
    ),
  };
}

type Step = (pick: <T>(list: readonly T[]) => T) => unknown;

const barn = () => {
  const { mMin: posX, nMin: posY } = live.map!.getItemsByType(DairyFarm)[0]!.isoRect;
  return { buildId: DairyFarm, pos: { posX, posY } };
};
const mill = () => {
  const { mMin: posX, nMin: posY } = live.map!.getItemsByType(FeedFactory)[0]!.isoRect;
  return { posX, posY };
};

/** Actions of a player, through the models that the screens use. */
const STEPS: readonly Step[] = [
  (pick) => (pick(live.map!.getItemsByType(Farmland)) as FarmlandBuilding).commandPlantingRequest(pick([1, 2, 3])),
  (pick) => (pick(live.map!.getItemsByType(Farmland)) as FarmlandBuilding).commandHarvestRequest(),
  (pick) =>
    (pick(live.map!.getItemsByType(Farmland)) as FarmlandBuilding).commandSpeedRequest(pick([true, false]), false),
  (pick) => manorFarm.commandOperation(barn(), pick([1, 2, 3]), pick([1, 2, 3])),
  () => manorFeedMill.addTask(FeedFactory, mill(), COW_FEED),
  () => manorFeedMill.commandOneHarvest(FeedFactory, mill()),
  () => manorFeedMill.speedUpProduction(FeedFactory, mill()),
  async (pick) => {
    const { land } = live.map!;
    const id = pick([...land.isCanExpandLand.keys()]);
    if ((await land.landExpand(id, HandleType.GOLDEXPAND)).ok) land.addLandInMapItem([land.expandingLand.get(id)!]);
  },
  (pick) => {
    const { cargo } = live.player!;
    const order = pick(cargo.ordersNew);
    return order && cargo.cargoStoresOrderHandle(order.id, pick([3, 4]));
  },
  () => {
    const tasks = live.player!.tasks!;
    const ready = [...tasks.taskAllInfo.values()].find(
      (entry) => entry.state === (ETaskState.GET as number) && progressOf(entry) >= targetOf(entry),
    );
    return ready && tasks.commandReward(ready.taskId, ready.taskType);
  },
  async () => {
    const map = live.map!;
    const { m = 0, n = 0 } = map.land.getBlankLand() ?? {};
    const corner = new IsoVec(Math.floor(m), Math.floor(n));
    const item = map.instantiateItem(iso.toBitvec(corner.m, corner.n), HouseOne);
    item.isoRect = footprint(HouseOne, 0, corner)!;
    if (map.addItem(item) && !(await map.buildManager.build(item)).ok) map.removeItem(item);
  },
  (pick) => {
    const [...done] = [...live.map!.getItems().values()].filter(
      ({ state }) => state === ManorMapItemState.BuildingToBeConfirmed,
    );
    return done.length > 0 && live.map!.buildManager.confimBuilding(pick(done).id);
  },
];

/** A reload takes this long, so nothing may end in the meantime. */
const RELOAD_SECONDS = 12;
const MAX_CLOCK_LAG_MS = 4000;

function isQuiet(player: Player): boolean {
  const now = player.server.clock.now();
  const ends = [
    ...Object.values(player.data('crops')).flatMap(({ start, end }) => [(start + end) / 2, end]),
    ...Object.values(player.data('barns')).flatMap((animals) => animals.map(({ end }) => end)),
    ...Object.values(player.data('mills')).map(({ orders }) => (orders[0]?.end ?? 0) * 1000),
    ...player.data('land').buildings.map(({ work }) => work?.end ?? 0),
    ...player.data('land').opening.map(({ end }) => end),
    ...player.data('station').orders.map(({ from }) => from),
  ];
  return !ends.some((end) => end > now - MAX_CLOCK_LAG_MS && end < now + RELOAD_SECONDS * 1000);
}

const at = (id: BuildingID, m: number, n: number) => ({ id, m, n });
const open = (): Promise<TestFarm> =>
  TestFarm.open({
    exp: 20_000,
    bag: { 10_000: 5000, 10_003: 5000, 11_001: 20, 11_002: 20, 13_002: 9 },
    buildings: [at(DairyFarm, 78, 64), at(FeedFactory, 78, 67), at(Goods, 84, 61)],
  });

async function compareWithNewPage(farm: TestFarm, moment: string): Promise<void> {
  while (!farm.server.run(() => isQuiet(farm.player))) await farm.run(1);
  const before = knowledge();
  await farm.reload();
  expect(knowledge(), moment).toEqual(before);
}

const chooser =
  (random: () => number) =>
  <T>(list: readonly T[]): T =>
    list[Math.floor(random() * list.length)]!;

test('a reloaded page shows the same farm as before', async () => {
  const farm = await open();
  const random = seeded(7);
  const pick = chooser(random);
  for (let moment = 1; moment <= 20; moment++) {
    for (let i = 0; i < 6; i++) {
      const done = pick(STEPS)(pick);
      await farm.run(0.5 + 60 * random());
      await done;
    }
    await compareWithNewPage(farm, `moment ${moment}`);
  }
});

test('after connection failures, the open page shows the same farm as a reloaded one', async () => {
  const farm = await open();
  const random = seeded(12);
  const pick = chooser(random);
  for (let storm = 1; storm <= 8; storm++) {
    const asked: unknown[] = [];
    for (let i = 0; i < 12; i++) {
      farm.net.latency = pick([0, 300, 1000]);
      asked.push(pick(STEPS)(pick));
      await farm.run(pick([0, 0.4, 1, 4]));
      if (i % 3 === 2) await farm.strike(random);
    }
    await farm.clearUp();
    await Promise.all(asked);
    await compareWithNewPage(farm, `storm ${storm}`);
  }
});
