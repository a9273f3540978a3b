// A simulated visit to the player's own farm: harvest, sow, feed, deliver orders, and build what money and level allow. The
// main task, the customers of the cargo station and the animals come first.

import { BuildingID } from '../../client/src/generated/BuildingConfigTable/BuildingID.ts';
import { rowsOf } from '../../server/configs.ts';
import { Deed } from '../../server/farm/deeds.ts';
import { levelOf } from '../../server/farm/experience.ts';
import { type Building, cellKey, cellsOf, isBoat, isWater, rectOf, WATER } from '../../server/farm/land.ts';
import { ANIMALS, BUILDINGS, CROPS, PLOTS, PRODUCTS, stepOf, STORED, TROUGHS } from '../../server/farm/tables.ts';
import { countOf, warehouseLoads } from '../../server/goods.ts';
import type { Life } from './Life.ts';

const MINUTE = 60_000;
const STEP = 5;
const COLLECT = 5;
const MAIN = 1;
const OPEN = 1;
const FOR_SALE = 2;
const DECORATION = 4;
const PAPER_MONEY = 10_000;
/** Beans are money, too. */
const MONEY: readonly number[] = [50, PAPER_MONEY];
const PLAN = 14_005;
const BOX = 14_011;
const ROAD = 23_001;
const FIRST_MATERIAL = 14_006;
const LAST_MATERIAL = 14_010;
/** How many of each product the player keeps. */
const KEPT = 6;
/** How many of each building material the player keeps; the largest buildings need almost as many. */
const MATERIALS = 25;

type Pos = { posX: number; posY: number };
type Sections = AccountSections;

const mainTasks = rowsOf('cfg_task').filter(({ taskType }) => taskType === MAIN);
const offers = new Map(rowsOf('cfg_shop').map((row) => [row.shopId, row]));
const stores = rowsOf('cfg_warehouseGrow');

/** The player's data without a copy; read only. */
const see = <S extends keyof Sections>(life: Life, section: S): Sections[S] =>
  life.server.run(() => life.player.data(section));
const has = (life: Life, item: number): number => life.server.run(() => countOf(life.player, item));
export const level = (life: Life): number => life.server.run(() => levelOf(life.player));
export const standing = (life: Life): Building[] => see(life, 'land').buildings.filter(({ stored }) => !stored);
const atWork = (life: Life): Building[] => standing(life).filter(({ work }) => !work);
const posOf = ({ m, n }: Building): Pos => ({ posX: m, posY: n });
const taskOf = (life: Life) => mainTasks[see(life, 'tasks').main];
/** How many times the main task still needs its deed. */
const leftOf = (life: Life): number => {
  const task = taskOf(life);
  return (task?.checkVal ?? 0) - (see(life, 'tasks').counts[task?.taskId ?? 0] ?? 0);
};
const thingOf = (task: ReturnType<typeof taskOf>): number => (task?.conditionVals as number[] | undefined)?.[0] ?? 0;

// ---- what is needed

interface Recipe {
  costs: readonly (readonly number[])[];
  gives: number;
}
const recipeOf = (costs: Recipe['costs'], [[good = 0, gives = 1] = []]: readonly (readonly number[])[]) =>
  [good, { costs, gives }] as const;
const RECIPES = new Map<number, Recipe>([
  ...[...ANIMALS.values()].map(({ feedCost, harvest }) => recipeOf(feedCost, harvest)),
  ...PRODUCTS.map(({ productCost, harvest }) => recipeOf(productCost, harvest)),
]);

/** Item → how many must still be made, ingredients included. */
function shortages(life: Life): Map<number, number> {
  const stock = new Map(Object.entries(see(life, 'bag')).map(([id, count]) => [Number(id), count]));
  const add = (item = 0, count = 1): void => void stock.set(item, (stock.get(item) ?? 0) + count);
  for (const { id } of Object.values(see(life, 'crops'))) add(CROPS.get(id)!.harvest[0]![0]);
  for (const { orders, store } of Object.values(see(life, 'mills')))
    for (const { product } of [...orders, ...store]) add(product, RECIPES.get(product)!.gives);

  const short = new Map<number, number>();
  const make = (item: number, count: number): void => {
    short.set(item, (short.get(item) ?? 0) + count);
    const { costs, gives } = RECIPES.get(item) ?? { costs: [], gives: 1 };
    for (const [need = 0, cost = 0] of costs) want(need, cost * Math.ceil(count / gives));
  };
  const want = (item: number, count: number): void => {
    const there = Math.min(stock.get(item) ?? 0, count);
    add(item, -there);
    if (there < count) make(item, count - there);
  };

  const task = taskOf(life);
  const left = leftOf(life);
  if (task && [Deed.Plant, Deed.Harvest, Deed.Produce].includes(task.targetType)) make(thingOf(task), left);
  for (const { needs } of see(life, 'station').orders) for (const { id, num } of needs) want(id, num);
  for (const { id } of atWork(life)) {
    const [feed, cost = 1] = ANIMALS.get(id)?.feedCost[0] ?? [];
    if (feed) want(feed, KEPT * cost);
  }
  return short;
}

/** Goods reserved for the customer who has waited longest. They are neither processed nor given to others. */
function promised(life: Life): Map<number, number> {
  const [first] = see(life, 'station').orders.toSorted((a, b) => a.id - b.id);
  return new Map(first?.needs.map(({ id, num }) => [id, num]));
}

// ---- building

/** All cells of the unlocked land. */
function* ownCells(life: Life): Generator<Pos> {
  const bought = see(life, 'land').plots;
  const open = [...PLOTS.values()].filter(({ id, openingMode }) => openingMode === OPEN || bought.includes(id));
  for (const {
    expansion: [m = 0, n = 0, width = 0, height = 0],
  } of open)
    for (const [posX, posY] of cellsOf({ m, n, width, height })) yield { posX, posY };
}

/** Each empty cell, and whether it is under water. */
function freeCells(life: Life): Map<string, boolean> {
  const free = life.server.run(
    () => new Map([...ownCells(life)].map(({ posX, posY }) => [cellKey(posX, posY), isWater(life.player, posX, posY)])),
  );
  for (const one of standing(life)) for (const [m, n] of cellsOf(rectOf(one))) free.delete(cellKey(m, n));
  for (const key of Object.keys(see(life, 'land').roads)) free.delete(key);
  return free;
}

/** A free place for the building, as the map would show it. */
function placeFor(id: number, free: ReadonlyMap<string, boolean>): Pos | undefined {
  const floats = isBoat(id);
  for (const key of free.keys()) {
    const [m = 0, n = 0] = key.split(',').map(Number);
    if ([...cellsOf(rectOf({ id, m, n }))].every(([i, j]) => free.get(cellKey(i, j)) === floats))
      return { posX: m, posY: n };
  }
  return undefined;
}

const priceOf = (id: number, count: number): number =>
  stepOf(id, count)?.buildCash.find(([item]) => item === PAPER_MONEY)?.[1] ?? 0;
const countIn = (life: Life, id: number): number => see(life, 'land').buildings.filter((one) => one.id === id).length;

/** The building that the main task needs. After the last task: the cheapest that the farm doesn't have yet. */
function wantedBuilding(life: Life): number {
  const task = taskOf(life);
  if (task) return task.targetType === (Deed.Build as number) && thingOf(task) !== ROAD ? thingOf(task) : 0;
  const own = level(life);
  const missing = [...BUILDINGS.values()].filter(
    ({ type, buildType }) =>
      buildType !== DECORATION && countIn(life, type) === 0 && (stepOf(type, 1)?.needManorLv ?? Infinity) <= own,
  );
  return missing.toSorted((a, b) => priceOf(a.type, 1) - priceOf(b.type, 1))[0]?.type ?? 0;
}

/** Money reserved for that building. */
function savings(life: Life): number {
  const wanted = wantedBuilding(life);
  return wanted ? priceOf(wanted, countIn(life, wanted) + 1) : 0;
}

/** The building that the main task needs, if only money is missing for it. */
export function tooDear(life: Life): string | undefined {
  const task = taskOf(life);
  const thing = thingOf(task);
  const priceFor = (step: ReturnType<typeof stepOf>) => (step && step.needManorLv <= level(life) ? step.buildCash : []);
  const crop = [...CROPS.values()].find(({ harvest }) => harvest[0]?.[0] === thing);
  const prices: Partial<Record<Deed, readonly (readonly number[])[]>> = {
    [Deed.Build]: priceFor(stepOf(thing, countIn(life, thing) + 1)),
    [Deed.Land]: priceFor(stepOf('land', see(life, 'land').plots.length + 1)),
    [Deed.Plant]: crop?.buy ?? [],
    [Deed.Harvest]: crop?.buy ?? [],
  };
  const isShort = ([item = 0, price = 0]: readonly number[]): boolean =>
    MONEY.includes(item) && has(life, item) < price;
  return prices[(task?.targetType ?? 0) as Deed]?.some(isShort) ? task!.desc : undefined;
}

function build(life: Life): void {
  const own = level(life);
  const wanted = wantedBuilding(life);
  const saved = savings(life);
  const free = freeCells(life);
  const put = (id: number, spare: number): boolean => {
    const count = countIn(life, id);
    const step = stepOf(id, count + 1);
    if (!step || step.needManorLv > own) return false;
    if (step.buildCash.some(([item = 0, price = 0]) => has(life, item) - (item === PAPER_MONEY ? spare : 0) < price))
      return false;
    const pos = placeFor(id, free);
    if (!pos) return false;
    const done = life.ask('manage_build', 'C2S_BUILD', { buildId: id, pos, direction: 0 }, 'S2C_BUILD')!.errCode === 0;
    if (done) for (const [m, n] of cellsOf(rectOf({ id, m: pos.posX, n: pos.posY }))) free.delete(cellKey(m, n));
    return done;
  };
  if (wanted) put(wanted, 0);
  for (const { type: id, buildType } of BUILDINGS.values()) {
    if (buildType === DECORATION) {
      const isTile = (BUILDINGS.get(id)!.secondarySubtype ?? 0) < 4;
      if (isTile || countIn(life, id) > 0) continue;
      if (isBoat(id) && ![...free.values()].includes(true)) dig(life, free);
      put(id, saved + 2 * priceOf(id, 1));
    } else while (put(id, id === wanted ? 0 : saved));
  }
}

/** Digs a pond of one cell. */
function dig(life: Life, free: Map<string, boolean>): void {
  const [key] = free.keys();
  if (!key || level(life) < (stepOf(WATER, 1)?.needManorLv ?? 0)) return;
  const [posX = 0, posY = 0] = key.split(',').map(Number);
  const terrainList = [{ bId: WATER, posList: [{ posX, posY }], operationType: 1 }];
  const done = life.ask('manage_build', 'C2S_SAVE_NEW_POSTION', { terrainList }, 'S2C_SAVE_NEW_POSTION');
  if (done?.errCode === 0) free.set(key, true);
}

function confirm(life: Life): void {
  const now = life.server.clock.now();
  for (const one of standing(life))
    if (one.work && one.work.end <= now)
      life.ask('manage_build', 'C2S_BUILD_REWARD', { buildId: one.id, pos: posOf(one) }, 'S2C_BUILD_REWARD');
}

/** Unlocks the next plot, with plans and money or otherwise with gold bars. */
function expand(life: Life): void {
  const land = (id: number, handleType: number) =>
    life.ask('manage_build', 'C2S_LAND_EXTEND_HANDLE', { id, handleType }, 'S2C_LAND_EXTEND_HANDLE')!.errCode;
  const { plots, opening } = see(life, 'land');
  const isTask = taskOf(life)?.targetType === (Deed.Land as number);
  if (opening[0]) {
    if (opening[0].end <= life.server.clock.now()) land(opening[0].id, 3);
  } else {
    const next = [...PLOTS.values()].find(({ id, openingMode }) => openingMode === FOR_SALE && !plots.includes(id));
    const price = stepOf('land', plots.length + 1)?.buildCash.find(([item]) => item === PAPER_MONEY)?.[1] ?? 0;
    const canPay = isTask || has(life, PAPER_MONEY) - savings(life) >= price;
    if (next && canPay && land(next.id, 1) !== 0 && isTask) land(next.id, 4);
  }
  const cost = stores[see(life, 'store').level]?.growCost;
  if (cost?.every(([item, count]) => has(life, item) >= count))
    life.ask('manage', 'C2S_KNCK_UP_LEVEL', {}, 'S2C_KNCK_UP_LEVEL');
}

/** Builds a road if the task needs it. */
function pave(life: Life, count: number): void {
  const dry = [...freeCells(life)].filter(([, isWet]) => !isWet).slice(0, count);
  const posList = dry.map(([key]) => {
    const [posX = 0, posY = 0] = key.split(',').map(Number);
    return { posX, posY };
  });
  const roadList = [{ bId: ROAD, posList, operationType: 1 }];
  life.ask('manage_build', 'C2S_SAVE_NEW_POSTION', { roadList }, 'S2C_SAVE_NEW_POSTION');
}

function mainLine(life: Life): void {
  for (;;) {
    const { mTaskList } = life.ask('manage_task_cmd', 'C2S_TASK_HALL_NEW', {}, 'S2C_TASK_HALL_NEW')!;
    const task = mTaskList.find(({ taskType }) => taskType === MAIN);
    if (!task) return;
    const [now = 0, need = 0] = task.vals;
    if (now < need && thingOf(taskOf(life)) === ROAD) pave(life, need - now);
    if (now < need) return;
    const { taskId } = task;
    const claim = life.ask('manage_task_cmd', 'C2S_FINSH_TASK_NEW', { taskType: MAIN, taskId }, 'S2C_FINSH_TASK_NEW');
    if (claim!.errCode !== 0) return;
  }
}

// ---- fields, animals, mills

/** Sows what is needed most, then crops that are ripe at the next visit and teach most. */
function sow(life: Life, away: number): void {
  const empty = atWork(life).filter(({ id, m, n }) => id === BuildingID.Farmland && !see(life, 'crops')[cellKey(m, n)]);
  if (empty.length === 0) return;
  const own = level(life);
  const short = shortages(life);
  const saved = savings(life);
  const open = [...CROPS.values()].filter(({ needLevel }) => needLevel <= own);
  const goodOf = ({ harvest: [[good = 0] = []] }: (typeof open)[number]): number => good;
  const thing = thingOf(taskOf(life));
  const left = leftOf(life);
  let sown = 0;
  for (const field of empty) {
    const money = has(life, PAPER_MONEY);
    const priceOfSeed = ({ buy }: (typeof open)[number]): number => buy[0]?.[1] ?? 0;
    const asked = open.filter((crop) => (short.get(goodOf(crop)) ?? 0) > 0 && priceOfSeed(crop) <= money);
    const first = asked.find((crop) => goodOf(crop) === thing && sown++ < left);
    const idle = open.filter((crop) => crop.productionTime <= away && 20 * priceOfSeed(crop) <= money - saved);
    const crop = first ?? asked.at(-1) ?? idle.at(-1) ?? open[0]!;
    short.set(goodOf(crop), (short.get(goodOf(crop)) ?? 0) - 1);
    life.ask('manage_plant_cmd', 'C2S_PLANT', { plantId: crop.plantType, pos: posOf(field) }, 'S2C_PLANT');
  }
}

/** Adds the free animals to new barns, and feeds all animals while there is feed. */
function feed(life: Life): void {
  for (const stable of atWork(life)) {
    const row = ANIMALS.get(stable.id);
    if (!row) continue;
    const where = { buildId: stable.id, pos: posOf(stable) };
    const free = TROUGHS.filter(({ animalType, price }) => animalType === stable.id && price.length === 0);
    if (!see(life, 'barns')[cellKey(stable.m, stable.n)])
      for (const { buyId } of free)
        life.ask('manage_animal_cmd', 'C2S_BUY_ANIMAL', { ...where, buyId }, 'S2C_BUY_ANIMAL');
    for (const { trough: posIndex, end } of see(life, 'barns')[cellKey(stable.m, stable.n)] ?? [])
      if (end === 0 && row.feedCost.every(([item = 0, count = 0]) => has(life, item) >= count))
        life.ask(
          'manage_animal_cmd',
          'C2S_ANIMAL_OPERATION',
          { ...where, posIndex, operationType: 1 },
          'S2C_ANIMAL_OPERATION',
        );
  }
}

/** Makes what is needed most, then what is rarest. */
function produce(life: Life): void {
  const own = level(life);
  const short = shortages(life);
  const kept = promised(life);
  const isThere = ([id = 0, count = 0]: readonly number[]): boolean => has(life, id) - (kept.get(id) ?? 0) >= count;
  for (const mill of atWork(life)) {
    const open = PRODUCTS.filter(({ productId, needLevel }) => productId === mill.id && needLevel <= own);
    if (open.length === 0) continue;
    const rank = ({ productType }: (typeof open)[number]): number =>
      (short.get(productType) ?? 0) > 0 ? -1 : has(life, productType);
    for (;;) {
      const { orders = [], slots = 3 } = see(life, 'mills')[cellKey(mill.m, mill.n)] ?? {};
      const can = open
        .filter((row) => rank(row) < KEPT && row.productCost.every(isThere))
        .toSorted((a, b) => rank(a) - rank(b));
      if (orders.length >= slots || !can[0]) break;
      const { productType: productId, harvest } = can[0];
      const request = { factoryId: mill.id, pos: posOf(mill), productId };
      const done = life.ask('manage_factory_cmd', 'C2S_FACTORY_FORAGE', request, 'S2C_FACTORY_FORAGE');
      if (done!.errCode !== 0) break;
      short.set(productId, (short.get(productId) ?? 0) - (harvest[0]?.[1] ?? 1));
    }
  }
}

function harvest(life: Life): void {
  const all = atWork(life);
  const byKind = [...new Set(all.map(({ id }) => id))].map((id) => ({
    factoryId: id,
    poss: all.filter((one) => one.id === id).map(posOf),
  }));
  life.ask('manage_plant_cmd', 'C2S_PLANTS_HARVEST', {}, 'S2C_PLANTS_HARVEST');
  life.ask(
    'manage_animal_cmd',
    'C2S_ANIMAL_BATCH_OPERATION',
    { operationType: COLLECT, animals: all.map((one) => ({ buildId: one.id, pos: posOf(one) })) },
    'S2C_ANIMAL_BATCH_OPERATION',
  );
  life.ask(
    'manage_factory_cmd',
    'C2S_FACTORYS_OPERATION',
    { operationType: COLLECT, factorys: byKind },
    'S2C_FACTORYS_OPERATION',
  );
}

function deliver(life: Life): void {
  const { stationInfo } = life.ask('station_cmd', 'C2S_STATION_MAIN_INFO', {}, 'S2C_STATION_MAIN_INFO')!;
  for (let orders = stationInfo?.orders ?? []; ;) {
    const first = Math.min(...orders.map(({ id }) => id));
    const kept = promised(life);
    const ready = orders.find(({ id, needItems }) =>
      needItems.every((need) => {
        const others = id === first ? 0 : (kept.get(Number(need.id)) ?? 0);
        return has(life, Number(need.id)) - others >= Number(need.cnt);
      }),
    );
    if (!ready) break;
    const request = { id: ready.id, handleType: 3 };
    const done = life.ask('station_cmd', 'C2S_STATION_ORDER_HANDLE', request, 'S2C_STATION_ORDER_HANDLE');
    if (done?.errCode !== 0 || !done.orderInfo) break;
    orders = [...orders.filter((order) => order !== ready), done.orderInfo];
  }
  if (stationInfo)
    for (const { id, dailyOrders } of rowsOf('cfg_StationOrderDay'))
      if (!stationInfo.staDayReward.includes(id) && see(life, 'station').delivered >= dailyOrders)
        life.ask('station_cmd', 'C2S_GET_DAY_ORDER_REWARD', { id }, 'S2C_RET_DAY_ORDER_REWARD');
}

const isMaterial = (id: number): boolean => id >= FIRST_MATERIAL && id <= LAST_MATERIAL;

/** Buys materials and plans for the next buildings with money that is not reserved. */
function goShopping(life: Life): void {
  if (!atWork(life).some(({ id }) => id === BuildingID.Market)) return;
  const { shopHomeInfo } = life.ask('manage_shop_cmd', 'C2S_SHOP_HOME_INFO', {}, 'S2C_SHOP_HOME_INFO')!;
  const isTask = taskOf(life)?.targetType === (Deed.Market as number);
  for (const { sid, buyCnt } of shopHomeInfo?.shops ?? []) {
    const { commodity, price } = offers.get(sid)!;
    const [item = 0] = commodity[0] ?? [];
    const isUseful =
      (item === PLAN && has(life, PLAN) < 5) || (isMaterial(item) && has(life, item) < MATERIALS) || item === BOX;
    if (buyCnt === 0 && (isTask || isUseful) && price.every(([id, cost]) => has(life, id) >= 3 * cost))
      life.ask('manage_shop_cmd', 'C2S_BUY_SHOP_ITEM', { sid, shopType: 1 }, 'S2C_BUY_SHOP_ITEM');
  }
}

/** Makes room, as nothing works with a full warehouse. In a small one fewer materials are kept. */
function sell(life: Life): void {
  const [used, room] = life.server.run(() => warehouseLoads(life.player));
  if (used < 0.8 * room) return;
  const materials = Math.min(MATERIALS, Math.floor(room / 12));
  const asked = new Map<number, number>();
  for (const { needs } of see(life, 'station').orders)
    for (const { id, num } of needs) asked.set(id, (asked.get(id) ?? 0) + num);
  const surplus = Object.entries(see(life, 'bag'))
    .map(([key, count]) => {
      const id = Number(key);
      return { id, cnt: count - (isMaterial(id) ? materials : KEPT) - (asked.get(id) ?? 0) };
    })
    .filter(({ id, cnt }) => cnt > 0 && STORED.has(id));
  if (surplus.length > 0) life.ask('manage', 'C2S_BUY_ITEM', { handleType: 1, items: surplus }, 'S2C_BUY_ITEM');
}

/** Claims the rewards on the farm's own screens. */
function claims(life: Life): void {
  life.as('farm: income', () => {
    life.ask('manage_hall_cmd', 'C2S_MANOR_HARVEST_INFO', {}, 'S2C_MANOR_HARVEST_INFO');
    life.ask('manage_hall_cmd', 'C2S_GET_MANOR_HARVEST', { getType: 1 }, 'S2C_GET_MANOR_HARVEST');
  });
  life.as('farm: titles', () => {
    life.ask('manage_hall_cmd', 'C2S_UP_TITLE_LEVEL', {}, 'S2C_UP_TITLE_LEVEL');
    const tlv = life.look('titles').level;
    for (const cType of [3, 1, 2])
      if (tlv > 0) life.ask('manage_hall_cmd', 'C2S_TITLE_LEVEL_REWRD', { tlv, cType }, 'S2C_TITLE_LEVEL_REWRD');
  });
  life.as('farm: first seven days', () => {
    const { homeData } = life.ask('manage_activity_cmd', 'C2S_GET_7DAY_INFO', {}, 'S2C_RET_7DAY_INFO')!;
    const claim = (aType: number, tid: number) =>
      life.ask('manage_activity_cmd', 'C2S_GET_FINSH_7DAY', { aType, tid }, 'S2C_RET_FINSH_7DAY');
    for (const { tid, state } of homeData?.taskList ?? []) if (state === -1) claim(1, tid);
    for (const { taskId } of homeData ? rowsOf('cfg_sevenDayActivity') : [])
      if (!homeData!.activeId.includes(taskId)) claim(2, taskId);
  });
  life.as('farm: pass', () => {
    const pass = () =>
      life.ask('manage_activity_cmd', 'C2S_GET_PASS_HOME_INFO', {}, 'S2C_RET_PASS_HOME_INFO')!.homeInfo!;
    const { index, taskList } = pass();
    const goals = new Map(
      rowsOf('cfg_manorPassTask')
        .filter((row) => row.grounpId === index)
        .map((row) => [row.taskId, row]),
    );
    for (const { tid, nowVal, state } of taskList)
      if (state === 0 && nowVal >= goals.get(tid)!.checkVal)
        life.ask('manage_activity_cmd', 'C2S_FINSH_PASS_TASK', { tids: [tid] }, 'S2C_FINSH_PASS_TASK');
    const { passLv, passType: best } = pass();
    const { taken } = life.look('pass');
    const levels = rowsOf('cfg_manorPassReward').filter((row) => row.grounpId === index && row.lv <= passLv);
    for (const { id, lv } of levels)
      for (let passType = 1; passType <= best; passType++)
        if (!taken[passType]!.includes(id))
          life.ask('manage_activity_cmd', 'C2S_GET_PASS_LV_REWARD', { passLv: lv, passType }, 'S2C_RET_PASS_LV_REWARD');
  });
  life.as('farm: lucky house', () => {
    const wheel = life.ask('manage_activity_cmd', 'C2S_LUCKY_TURNTABLE', {}, 'S2C_LUCKY_TURNTABLE')!;
    const cost = wheel.value[0];
    if (cost && has(life, Number(cost.id)) >= Number(cost.cnt))
      life.ask('manage_activity_cmd', 'C2S_OPEN_LUCKY_TURNTABLE', { openCnt: 1 }, 'S2C_OPEN_LUCKY_TURNTABLE');
  });
}

function friends(life: Life): void {
  const { friendList } = life.ask('manage_friend_cmd', 'C2S_FRIEND_LIST', {}, 'S2C_FRIEND_LIST')!;
  for (const { uInfo, giftState, giveState } of friendList?.userInfos ?? []) {
    const { uid } = uInfo!;
    if (giftState === 1) life.ask('manage_friend_cmd', 'C2S_GET_FRIEND_GIFT', { uid }, 'S2C_GETGIFT_INFO');
    if (giveState === 1) life.ask('manage_friend_cmd', 'C2S_FRIEND_GIVE_GIFT', { uid }, 'S2C_FRIEND_GIVE_GIFT');
  }
  for (const uid of Object.keys(life.look('friends').received))
    life.ask(
      'manage_friend_cmd',
      'C2S_FRIEND_OPERATION',
      { uid: Number(uid), operationType: 2 },
      'S2C_FRIEND_OPERATION',
    );
}

/** `away`: minutes until the next visit. */
export function visitFarm(life: Life, minutes: number, away = 24 * 60): void {
  const isNew = see(life, 'farm').name === '';
  if (isNew) life.ask('manage_hall_cmd', 'C2S_MANOR', { name: life.account, sex: 0 }, 'S2C_MANOR');
  else life.ask('manage_hall_cmd', 'C2S_GET_MANOR_HOME_INFO', {}, 'S2C_MANAGE_HALL_INFO');
  for (let left = minutes; left > 0; left -= STEP) {
    life.as('farm: harvest and orders', () => {
      harvest(life);
      deliver(life);
      sell(life);
    });
    life.as('farm: main tasks', () => mainLine(life));
    life.as('farm: building', () => {
      confirm(life);
      if (left === minutes) {
        goShopping(life);
        build(life);
      }
      expand(life);
    });
    life.as('farm: harvest and orders', () => {
      feed(life);
      produce(life);
      sow(life, left > STEP ? STEP : away);
    });
    life.as('farm: main tasks', () => mainLine(life));
    life.pass(STEP * MINUTE);
  }
  claims(life);
  life.as('farm: friends', () => friends(life));
}
