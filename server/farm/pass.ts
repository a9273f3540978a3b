// The farm's pass. A season lasts a calendar month. Daily tasks bring points, points bring levels, and each level has a
// reward on a free track and one on a paid track.

import { calendarDay, startOfMonth } from '#protocol/calendar.ts';
import { dayOf, seconds, startOfDay } from '../clock.ts';
import { rowsOf } from '../configs.ts';
import { award, type Good, hasRoom, onWire, spend, tellRoom, unpacked } from '../goods.ts';
import { sendRest } from '../mail/box.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { Privilege, rateOf } from '../privileges.ts';
import type { Module } from '../server.ts';
import { refuse } from '../web.ts';
import { Deed } from './deeds.ts';
import { levelOf } from './experience.ts';
import { goodsIn } from './tables.ts';

declare global {
  interface AccountSections {
    /** The pass in one season; seasons are counted in months. `counts`, `claimed`: tasks of one day. `taken`: rewards by track. */
    pass: {
      season: number;
      level: number;
      points: number;
      isAdvanced: boolean;
      taken: Record<number, number[]>;
      day: number;
      counts: Record<number, number>;
      claimed: number[];
      /** The previous season: its pass may be reported as paid after its end. */
      last?: { season: number; level: number; isAdvanced: boolean };
    };
  }
}

const NORMAL = 1;
const ADVANCED = 2;
const RED_POINT = 9;
const MONTHS = 12;
const SEASONS = 3;

const PRICE_YUAN = 30;
const SALE = 4301;
/** Points are sold in these units. */
const UNIT = { points: 10, price: { id: 5, num: 1 } } as const;

const LEVELS = rowsOf('cfg_manorPassReward');
const TASKS = rowsOf('cfg_manorPassTask');
const TOP = Math.max(...LEVELS.map(({ lv }) => lv));
/** The bonus of the advanced pass on task points. */
const BONUS = rowsOf('cfg_manorPrivilege').find(
  ({ privilegeSource, privilegeType }) => privilegeSource === ADVANCED && privilegeType === Privilege.PassPoints,
)!.effectValue;

const seasonAt = (time: number): number => {
  const { year, month } = calendarDay(time);
  return year * MONTHS + month - 1;
};
/** The end of the month in China's time zone. */
export const seasonEnd = (time: number): number => {
  const { year, month } = calendarDay(time);
  return startOfMonth(year, month + 1);
};
/** The tables have a few seasons, which repeat. */
const cycleOf = (season: number): number => (season % SEASONS) + 1;

type Task = (typeof TASKS)[number];
type Pass = AccountSections['pass'];
type Season = NonNullable<Pass['last']>;

const newPass = (season: number): Pass => ({
  season,
  level: 0,
  points: 0,
  isAdvanced: false,
  taken: { [NORMAL]: [], [ADVANCED]: [] },
  day: 0,
  counts: {},
  claimed: [],
});

function passOf(player: Player): Pass {
  const pass = player.data('pass');
  const now = player.server.clock.now();
  const season = seasonAt(now);
  const day = dayOf(now);
  const isNewDay = pass.day !== day;
  // Yesterday's completed tasks are credited even if the player has not claimed them.
  if (isNewDay) credit(pass, doneTasks(player, pass));
  if (pass.season !== season) {
    const before = { ...pass };
    const { level, isAdvanced } = before;
    Object.assign(pass, newPass(season), { last: { season: before.season, level, isAdvanced } });
    settle(player, before);
  }
  if (isNewDay) Object.assign(pass, { day, counts: {}, claimed: [] });
  return pass;
}

/** Sends the unclaimed rewards of a season by mail. */
function settle(player: Player, pass: Pass): void {
  if (pass.level === 0 && !pass.isAdvanced) return;
  const goods = reachedRows(pass).flatMap(({ id, nReward, hReward }) => [
    ...(pass.taken[NORMAL]!.includes(id) ? [] : goodsIn(nReward)),
    ...(!pass.isAdvanced || pass.taken[ADVANCED]!.includes(id) ? [] : goodsIn(hReward)),
  ]);
  sendLast(player, goods);
}

const sendLast = (player: Player, goods: readonly Good[]): void =>
  sendRest(player, '通行证奖励', '上个赛季的通行证还有奖励没有领取', goods);

/** The season that a payment is for: the previous one if the order was made in it and a level had been reached. */
function orderedOn(player: Player, day?: number): Season {
  const pass = passOf(player);
  const { last } = pass;
  const isOfLast = day !== undefined && last?.season === seasonAt(startOfDay(day)) && last.level > 0;
  return isOfLast ? last : pass;
}

function deliver(player: Player, day?: number): void {
  const ordered = orderedOn(player, day);
  ordered.isAdvanced = true;
  if (ordered !== player.data('pass'))
    sendLast(
      player,
      reachedRows(ordered).flatMap(({ hReward }) => goodsIn(hReward)),
    );
}

const reachedRows = ({ season, level }: Season) =>
  LEVELS.filter(({ grounpId, lv }) => grounpId === cycleOf(season) && lv <= level);
const rowAt = ({ season }: Pass, level: number) =>
  LEVELS.find(({ grounpId, lv }) => grounpId === cycleOf(season) && lv === level);
const tasksOf = ({ season }: Pass) => TASKS.filter(({ grounpId }) => grounpId === cycleOf(season));

const countOf = ({ counts }: Pass, { taskId }: Task): number => counts[taskId] ?? 0;

/** Completed and not yet claimed. */
const doneTasks = (player: Player, pass: Pass): Task[] =>
  tasksOf(pass).filter(
    (task) =>
      countOf(pass, task) >= task.checkVal && !pass.claimed.includes(task.taskId) && levelOf(player) >= task.manorLevel,
  );

/** The privileges of the advanced track's claimed levels. */
function privilegesOf(player: Player): number[] {
  const pass = passOf(player);
  const taken = new Set(pass.taken[ADVANCED]);
  return LEVELS.filter(({ id, privilege }) => privilege > 0 && taken.has(id)).map(({ privilege }) => privilege);
}

function hasReward(player: Player): boolean {
  const pass = passOf(player);
  const tracks = pass.isAdvanced ? [NORMAL, ADVANCED] : [NORMAL];
  return (
    reachedRows(pass).some(({ id }) => tracks.some((track) => !pass.taken[track]!.includes(id))) ||
    doneTasks(player, pass).length > 0
  );
}

function gainPoints(pass: Pass, points: number): void {
  pass.points += points;
  for (let need = rowAt(pass, pass.level)!.levelPoint; need > 0 && pass.points >= need;) {
    pass.points -= need;
    pass.level++;
    need = rowAt(pass, pass.level)!.levelPoint;
  }
  if (pass.level === TOP) pass.points = 0;
}

function credit(pass: Pass, tasks: readonly Task[]): void {
  const points = tasks.reduce((sum, { passPoint }) => sum + passPoint, 0);
  gainPoints(pass, points + (pass.isAdvanced ? rateOf(points, BONUS) : 0));
}

/** Counts today's login. */
function arrive(player: Player): void {
  const pass = passOf(player);
  for (const { taskId, targetType } of tasksOf(pass)) if (targetType === Deed.Login) pass.counts[taskId] = 1;
}

function count(player: Player, { deed, thing, count: by }: { deed: Deed; thing: number; count: number }): void {
  const pass = passOf(player);
  let isReached = false;
  for (const task of tasksOf(pass)) {
    const { taskId, targetType, conditionVals, checkVal } = task;
    const before = countOf(pass, task);
    const isWanted = conditionVals.length === 0 || conditionVals.includes(thing);
    if (targetType !== Number(deed) || !isWanted || before >= checkVal) continue;
    pass.counts[taskId] = before + by;
    isReached ||= before + by >= checkVal;
  }
  if (isReached) player.push('manage_hall_cmd', 'S2C_REDDOT_INFO', { tipsIds: [RED_POINT] });
}

/** Error codes: 1 not reached or no advanced pass, 2 no such level, 3 already claimed, 4 no room. */
function claimLevel(player: Player, level: number, track: number) {
  const pass = passOf(player);
  const row = rowAt(pass, level);
  const taken = pass.taken[track];
  if (!row || !taken) return { errCode: 2 };
  if (level > pass.level || (track === ADVANCED && !pass.isAdvanced)) return { errCode: 1 };
  if (taken.includes(row.id)) return { errCode: 3 };
  const reward = unpacked(player, goodsIn(track === ADVANCED ? row.hReward : row.nReward));
  if (!hasRoom(player, reward)) return { errCode: 4 };
  taken.push(row.id);
  award(player, reward);
  const pid = track === ADVANCED ? Math.max(0, row.privilege) : 0;
  if (pid > 0) tellRoom(player);
  return { pid, reward: onWire(reward) };
}

/**
 * Claims all of the tasks or none. Error codes: 1 empty request, 2 no such task, 3 already claimed, 4 not completed, 5 the
 * farm's level is too low.
 */
function claimTasks(player: Player, tids: readonly number[]): number {
  const pass = passOf(player);
  if (tids.length === 0 || new Set(tids).size < tids.length) return 1;
  const wanted = tids.map((tid) => tasksOf(pass).find(({ taskId }) => taskId === tid));
  for (const task of wanted) {
    if (!task) return 2;
    if (pass.claimed.includes(task.taskId)) return 3;
    if (countOf(pass, task) < task.checkVal) return 4;
    if (levelOf(player) < task.manorLevel) return 5;
  }
  pass.claimed.push(...tids);
  credit(pass, wanted as Task[]);
  return 0;
}

/**
 * Buys levels; each costs whole units of points. Error codes: -2 invalid number, 1 already the last level, 2 diamonds short.
 */
function buyLevels(player: Player, wanted: number): number {
  const pass = passOf(player);
  if (pass.level === TOP) return 1;
  if (wanted < 1 || pass.level + wanted > TOP) return -2;
  let units = 0;
  for (let level = pass.level; level < pass.level + wanted; level++) {
    const missing = rowAt(pass, level)!.levelPoint - (level === pass.level ? pass.points : 0);
    units += Math.ceil(missing / UNIT.points);
  }
  if (!spend(player, [{ id: UNIT.price.id, num: units * UNIT.price.num }])) return 2;
  pass.level += wanted;
  pass.points = 0;
  return 0;
}

function homeInfo(player: Player) {
  const pass = passOf(player);
  const track = (passType: number, price: number, buyId: number) => ({ passType, price, buyId, iosAppBuyId: '' });
  return {
    index: cycleOf(pass.season),
    closeTime: seconds(seasonEnd(player.server.clock.now())),
    passLv: pass.level,
    passExp: pass.points,
    passType: pass.isAdvanced ? ADVANCED : NORMAL,
    priceInfo: [track(NORMAL, 0, 0), track(ADVANCED, PRICE_YUAN, SALE)],
    buyBaseExp: UNIT.points,
    baseConsume: onWire([UNIT.price]),
    pids: privilegesOf(player),
    rewardLv: Object.entries(pass.taken).map(([passType, ids]) => ({ passType: Number(passType), ids })),
    taskList: tasksOf(pass).map((task) => ({
      tid: task.taskId,
      nowVal: countOf(pass, task),
      state: pass.claimed.includes(task.taskId) ? 1 : 0,
    })),
  };
}

export const pass: Module = (server) => {
  server.keep('pass', () => newPass(0));
  server.privileges.push(privilegesOf);
  server.redPoints.set(RED_POINT, hasReward);

  server.onDay(arrive);
  server.happened.on('deed', count);

  server.catalogue.add(SALE, {
    name: '高级通行证',
    price: PRICE_YUAN,
    refusal: (player, day) => (orderedOn(player, day).isAdvanced ? refuse('您已经拥有高级通行证') : undefined),
    deliver,
  });

  server.on('manage_activity_cmd', {
    C2S_GET_PASS_HOME_INFO: (player) =>
      say('manage_activity_cmd', 'S2C_RET_PASS_HOME_INFO', { homeInfo: homeInfo(player) }),
    C2S_GET_PASS_LV_REWARD: (player, { passLv, passType }) =>
      say('manage_activity_cmd', 'S2C_RET_PASS_LV_REWARD', {
        passLv,
        passType,
        ...claimLevel(player, passLv, passType),
      }),
    C2S_FINSH_PASS_TASK(player, { tids }) {
      const errCode = claimTasks(player, tids);
      const { level, points } = passOf(player);
      const claimed = errCode === 0 ? tids : [];
      const now = { newPassActLv: level, newPassExp: points };
      return say('manage_activity_cmd', 'S2C_FINSH_PASS_TASK', { errCode, tids: claimed, ...now });
    },
    C2S_BUY_PASS_EXP(player, { buyNum }) {
      const errCode = buyLevels(player, buyNum);
      const { level, points } = passOf(player);
      return say('manage_activity_cmd', 'S2C_BUY_PASS_EXP', { errCode, newPassActLv: level, newPassExp: points });
    },
  });
};
