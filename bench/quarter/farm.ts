// A visit to the own farm: harvest, sow, feed, order, deliver, build what the money and the level allow.

import { BuildingID } from '../../client/src/generated/BuildingConfigTable/BuildingID.ts';
import { levelOf } from '../../server/farm/experience.ts';
import { cellKey, cellsOf, fits, type Building } from '../../server/farm/land.ts';
import { ANIMALS, BUILDINGS, CROPS, PLOTS, PRODUCTS, stepOf, STORED, TROUGHS } from '../../server/farm/tables.ts';
import { countOf, warehouseLoads } from '../../server/goods.ts';
import { rowsOf } from '../../server/tables.ts';
import type { Life } from './Life.ts';

const MINUTE = 60_000;
const COLLECT = 5;
const MAIN = 1;
const OPEN = 1;
const FOR_SALE = 2;
const DECORATION = 4;
const ROAD = 23_001;
/** Takes one cell. */
const TREE = 24_001;
/** What a farmer keeps of each good. */
const KEPT = 6;

const mainTasks = rowsOf('cfg_task').filter(({ taskType }) => taskType === MAIN);
const has = (life: Life, item: number): number => life.server.run(() => countOf(life.player, item));
const level = (life: Life): number => life.server.run(() => levelOf(life.player));
const standing = (life: Life): Building[] => life.look('land').buildings.filter(({ stored }) => !stored);
const posOf = ({ m, n }: Building) => ({ posX: m, posY: n });

/** The cells of the land that is open. */
function* ownCells(life: Life): Generator<{ posX: number; posY: number }> {
  const bought = life.look('land').plots;
  const open = [...PLOTS.values()].filter(({ id, openingMode }) => openingMode === OPEN || bought.includes(id));
  for (const {
    expansion: [m = 0, n = 0, width = 0, height = 0],
  } of open)
    for (const [posX, posY] of cellsOf({ m, n, width, height })) yield { posX, posY };
}

/** Where the map shows that the building may stand. */
function placeFor(life: Life, id: number): { posX: number; posY: number } | undefined {
  const cells = [...ownCells(life)];
  return life.server.run(() => cells.find(({ posX, posY }) => fits(life.player, { id, m: posX, n: posY })));
}

function build(life: Life): void {
  const own = level(life);
  for (const { type: id, buildType } of BUILDINGS.values()) {
    const count = standing(life).filter((one) => one.id === id).length;
    const step = stepOf(id, count + 1);
    const isDecoration = buildType === DECORATION;
    if (!step || step.needManorLv > own || (isDecoration && count > 0) || id === ROAD) continue;
    if (step.buildCash.some(([item = 0, price = 0]) => has(life, item) < price)) continue;
    const pos = placeFor(life, id);
    if (pos) life.ask('manage_build', 'C2S_BUILD', { buildId: id, pos, direction: 0 }, 'S2C_BUILD');
  }
  const now = life.server.clock.now();
  for (const one of standing(life))
    if (one.work && one.work.end <= now)
      life.ask('manage_build', 'C2S_BUILD_REWARD', { buildId: one.id, pos: posOf(one) }, 'S2C_BUILD_REWARD');
}

/** One plot after the other. */
function expand(life: Life): void {
  const land = (id: number, handleType: number) =>
    life.ask('manage_build', 'C2S_LAND_EXTEND_HANDLE', { id, handleType }, 'S2C_LAND_EXTEND_HANDLE')!.errCode;
  const { plots, opening } = life.look('land');
  if (opening[0]) land(opening[0].id, 3);
  else {
    const next = [...PLOTS.values()].find(({ id, openingMode }) => openingMode === FOR_SALE && !plots.includes(id));
    if (next) land(next.id, 1);
  }
  life.ask('manage', 'C2S_KNCK_UP_LEVEL', {}, 'S2C_KNCK_UP_LEVEL');
}

/** A road of ten cells, when the task asks for it. */
function pave(life: Life): void {
  const cells = [...ownCells(life)];
  const { roads } = life.look('land');
  const posList = life.server
    .run(() => cells.filter(({ posX, posY }) => fits(life.player, { id: TREE, m: posX, n: posY })))
    .filter(({ posX, posY }) => !roads[cellKey(posX, posY)])
    .slice(0, 10);
  const roadList = [{ bId: ROAD, posList, operationType: 1 }];
  life.ask('manage_build', 'C2S_SAVE_NEW_POSTION', { roadList }, 'S2C_SAVE_NEW_POSTION');
}

function mainLine(life: Life): void {
  for (;;) {
    const { mTaskList } = life.ask('manage_task_cmd', 'C2S_TASK_HALL_NEW', {}, 'S2C_TASK_HALL_NEW')!;
    const task = mTaskList.find(({ taskType }) => taskType === MAIN);
    if (!task) return;
    const { conditionVals } = mainTasks.find(({ taskId }) => taskId === task.taskId)!;
    const [now = 0, need = 0] = task.vals;
    if (now < need && (conditionVals as number[])[0] === ROAD) pave(life);
    if (now < need) return;
    const { taskId } = task;
    const claim = life.ask('manage_task_cmd', 'C2S_FINSH_TASK_NEW', { taskType: MAIN, taskId }, 'S2C_FINSH_TASK_NEW');
    if (claim!.errCode !== 0) return;
  }
}

/** The crop of the present task, or the one of which there is least. */
function sow(life: Life): void {
  const task = mainTasks[life.look('tasks').main];
  const open = [...CROPS.values()].filter(({ needLevel }) => needLevel <= level(life));
  const goodOf = ({ harvest }: (typeof open)[number]): number => harvest[0]![0]!;
  const wanted = open.find((crop) => (task?.conditionVals as number[] | undefined)?.includes(goodOf(crop)));
  for (const field of standing(life).filter(({ id }) => id === BuildingID.Farmland)) {
    if (life.look('crops')[cellKey(field.m, field.n)]) continue;
    const [least] = open.toSorted((a, b) => has(life, goodOf(a)) - has(life, goodOf(b)));
    const { plantType: plantId } = wanted ?? least!;
    life.ask('manage_plant_cmd', 'C2S_PLANT', { plantId, pos: posOf(field) }, 'S2C_PLANT');
  }
}

/** New stables get the animals that cost nothing; all eat while there is feed. */
function feed(life: Life): void {
  for (const stable of standing(life).filter(({ id, work }) => !work && ANIMALS.has(id))) {
    const own = () => life.look('barns')[cellKey(stable.m, stable.n)] ?? [];
    const where = { buildId: stable.id, pos: posOf(stable) };
    const free = TROUGHS.filter(({ animalType, price }) => animalType === stable.id && price.length === 0);
    if (own().length === 0)
      for (const { buyId } of free)
        life.ask('manage_animal_cmd', 'C2S_BUY_ANIMAL', { ...where, buyId }, 'S2C_BUY_ANIMAL');
    for (const { trough: posIndex } of own())
      life.ask(
        'manage_animal_cmd',
        'C2S_ANIMAL_OPERATION',
        { ...where, posIndex, operationType: 1 },
        'S2C_ANIMAL_OPERATION',
      );
  }
}

/** Each mill makes first what is rarest. */
function produce(life: Life): void {
  for (const mill of standing(life).filter(({ work }) => !work)) {
    const open = PRODUCTS.filter(({ productId, needLevel }) => productId === mill.id && needLevel <= level(life));
    for (const { productType } of open.toSorted((a, b) => has(life, a.productType) - has(life, b.productType)))
      life.ask(
        'manage_factory_cmd',
        'C2S_FACTORY_FORAGE',
        { factoryId: mill.id, pos: posOf(mill), productId: productType },
        'S2C_FACTORY_FORAGE',
      );
  }
}

function harvest(life: Life): void {
  const all = standing(life);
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
  for (const { id, needItems } of stationInfo?.orders ?? [])
    if (needItems.every((need) => has(life, Number(need.id)) >= Number(need.cnt)))
      life.ask('station_cmd', 'C2S_STATION_ORDER_HANDLE', { id, handleType: 3 }, 'S2C_STATION_ORDER_HANDLE');
  if (stationInfo)
    for (const { id } of rowsOf('cfg_StationOrderDay'))
      if (!stationInfo.staDayReward.includes(id))
        life.ask('station_cmd', 'C2S_GET_DAY_ORDER_REWARD', { id }, 'S2C_RET_DAY_ORDER_REWARD');
}

/** A full warehouse stops everything. */
function sell(life: Life): void {
  const [used, room] = life.server.run(() => warehouseLoads(life.player));
  if (used < 0.8 * room) return;
  const surplus = Object.entries(life.look('bag'))
    .map(([id, count]) => ({ id: Number(id), cnt: count - KEPT }))
    .filter(({ id, cnt }) => cnt > 0 && STORED.has(id) && (id < 14_000 || id >= 15_000));
  if (surplus.length > 0) life.ask('manage', 'C2S_BUY_ITEM', { handleType: 1, items: surplus }, 'S2C_BUY_ITEM');
}

/** Rewards that wait on the farm's own screens. */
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
    for (const { tid, state } of homeData?.taskList ?? []) if (state === 1) claim(1, tid);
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

export function visitFarm(life: Life, minutes: number): void {
  const isNew = life.look('farm').name === '';
  if (isNew) life.ask('manage_hall_cmd', 'C2S_MANOR', { name: life.account, sex: 0 }, 'S2C_MANOR');
  else life.ask('manage_hall_cmd', 'C2S_GET_MANOR_HOME_INFO', {}, 'S2C_MANAGE_HALL_INFO');
  for (let passed = 0; passed < minutes; passed += 5) {
    life.as('farm: harvest and orders', () => {
      harvest(life);
      deliver(life);
      sell(life);
      sow(life);
      feed(life);
      produce(life);
    });
    life.as('farm: building', () => {
      build(life);
      expand(life);
    });
    life.as('farm: main tasks', () => mainLine(life));
    life.pass(5 * MINUTE);
  }
  claims(life);
  life.as('farm: friends', () => friends(life));
}
