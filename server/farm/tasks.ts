// The farm's tasks: a main line with one task at a time, and daily and weekly lists whose points open chests.

import chests from '#assets/gameJson-assets/configs/cfg_ActvityTaskConf.json' with { type: 'json' };
import rows from '#assets/gameJson-assets/configs/cfg_task.json' with { type: 'json' };
import { GamePattern } from '#protocol/cards.ts';
import { dayOf } from '../clock.ts';
import { type Good, hasRoom, onWire, unpacked } from '../goods.ts';
import type { Happenings } from '../happenings.ts';
import { sendRest } from '../mail/box.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { hasGameClub } from '../session.ts';
import { Deed, done, thingOf } from './deeds.ts';
import { giveReward } from './experience.ts';
import { growing } from './fields.ts';
import { standing } from './ledger.ts';
import { goodsIn } from './tables.ts';

declare global {
  interface AccountSections {
    /** `main`: the index in the main line. `counts`: progress of each open task. */
    tasks: { day: number; week: number; main: number; counts: Record<number, number>; claimed: number[] };
  }
}

type Row = (typeof rows)[0];
const enum Kind {
  Main = 1,
  Daily = 3,
  Week = 4,
  DailyChest = 5,
  WeekChest = 6,
}
const CLAIMED = 1;
const DAYS = 7;

const MAIN = rows.filter(({ taskType }) => taskType === Kind.Main);
const EVERYDAY = rows.filter(({ taskType }) => taskType === Kind.Daily || taskType === Kind.Week);
/** Tasks about likes in the host's game club, which a local server can't check. */
const CLUB: readonly number[] = [Deed.GameClub, Deed.GameClubLike];
const isOffered = (player: Player, { targetType }: Row): boolean =>
  !CLUB.includes(targetType) || (targetType === (Deed.GameClub as number) && hasGameClub(player));
const isWeekly = (type: number): boolean => type === Kind.Week || type === Kind.WeekChest;

/** Weeks begin on Monday. */
export const weekOf = (day: number): number => Math.floor((day + 3) / DAYS);

function tasksOf(player: Player): AccountSections['tasks'] {
  const tasks = player.data('tasks');
  const day = dayOf(player.server.clock.now());
  if (tasks.day === day) return tasks;
  const isNewWeek = tasks.week !== weekOf(day);
  const isOver = (type: number): boolean => (isWeekly(type) ? isNewWeek : type !== Kind.Main);
  sendRest(player, '任务奖励', '您完成的任务还有奖励没有领取', restOf(tasks, isOver));
  for (const { taskId, taskType } of EVERYDAY) if (isOver(taskType)) delete tasks.counts[taskId];
  // A player who sends this request has logged in today.
  for (const { taskId, targetType } of EVERYDAY)
    if (targetType === Deed.Login) tasks.counts[taskId] = (tasks.counts[taskId] ?? 0) + 1;
  const over = new Set([...EVERYDAY, ...chests].filter(({ taskType }) => isOver(taskType)).map(keyOf));
  tasks.claimed = tasks.claimed.filter((key) => !over.has(key));
  return Object.assign(tasks, { day, week: weekOf(day) });
}

/** Whether the task takes more than a login. */
const isWork = ({ taskType, targetType }: Row): boolean =>
  taskType === Kind.Week || targetType !== (Deed.Login as number);

/**
 * The rewards of completed tasks and of the chests that their points open, once their day or week is over. They are sent by
 * mail.
 */
function restOf(tasks: AccountSections['tasks'], isOver: (type: number) => boolean): Good[] {
  const claimed = new Set(tasks.claimed);
  const isDone = ({ taskId, checkVal }: Row): boolean => (tasks.counts[taskId] ?? 0) >= checkVal;
  const done = EVERYDAY.filter((row) => isOver(row.taskType) && !claimed.has(row.taskId) && isDone(row) && isWork(row));
  const points = pointsFor(EVERYDAY.filter((row) => claimed.has(row.taskId) || done.includes(row)));
  const full = chests.filter(
    (chest) =>
      isOver(chest.taskType) &&
      !claimed.has(keyOf(chest)) &&
      points[isWeekly(chest.taskType) ? 1 : 0] >= chest.checkVal,
  );
  return goodsIn([...done, ...full].flatMap(({ reward }) => reward));
}

/** The key of a task or chest in `claimed`; chests have numbers of their own. */
const keyOf = ({ taskId, taskType }: { taskId: number; taskType: number }): number =>
  taskType === Kind.DailyChest || taskType === Kind.WeekChest ? -taskId : taskId;

/** For main line tasks that are measured by the current state, such as existing buildings: their progress. */
const already = (player: Player, row: Row): number | undefined =>
  row.taskType === Kind.Main ? standing(player, row.targetType, thingOf(row)) : undefined;

const countOf = (player: Player, row: Row): number => already(player, row) ?? tasksOf(player).counts[row.taskId] ?? 0;

function entry(player: Player, row: Row) {
  const { taskId, taskType, checkVal } = row;
  const state = tasksOf(player).claimed.includes(taskId) ? CLAIMED : 0;
  return { taskId, taskType, vals: [countOf(player, row), checkVal], state };
}

const openTasks = (player: Player): Row[] => [
  ...MAIN.slice(player.data('tasks').main).slice(0, 1),
  ...EVERYDAY.filter((row) => isOffered(player, row)),
];

function pointsFor(done: readonly Row[]): [day: number, week: number] {
  const sum = (column: 'activity' | 'activityW'): number =>
    done.reduce((all, row) => all + Math.max(0, row[column]), 0);
  return [sum('activity'), sum('activityW')];
}

function pointsOf(player: Player): [day: number, week: number] {
  const { claimed } = tasksOf(player);
  return pointsFor(EVERYDAY.filter(({ taskId }) => claimed.includes(taskId)));
}

/** All data of the client's task screen. */
export function taskHall(player: Player) {
  const { claimed } = tasksOf(player);
  return {
    actVals: pointsOf(player),
    cycleTaskList: chests.map((chest) => ({
      taskId: chest.taskId,
      taskType: chest.taskType,
      vals: [0, chest.checkVal],
      state: claimed.includes(keyOf(chest)) ? CLAIMED : 0,
    })),
    mTaskList: openTasks(player).map((row) => entry(player, row)),
  };
}

function count(player: Player, deed: Deed, thing: number, by: number): void {
  const { counts, claimed } = tasksOf(player);
  const moved = openTasks(player).filter((row) => {
    const { taskId, targetType, checkVal } = row;
    if (targetType !== (deed as number) || (thingOf(row) ?? thing) !== thing || claimed.includes(taskId)) return false;
    // A count of existing things can also go down again.
    return already(player, row) !== undefined || (counts[taskId] ?? 0) < checkVal;
  });
  for (const { taskId } of moved) counts[taskId] = (counts[taskId] ?? 0) + by;
  if (moved.length > 0)
    player.push('manage_task_cmd', 'S2C_PUSH_UPDATE_TASK', { tasks: moved.map((row) => entry(player, row)) });
}

/** For developers: sets the progress of a task. A task of the main line becomes the current one. */
export function setTask(player: Player, id: number, value: number, mayClaimAgain: boolean): void {
  const row = rows.find(({ taskId }) => taskId === id);
  if (!row) return;
  const tasks = tasksOf(player);
  if (row.taskType === Kind.Main) tasks.main = MAIN.indexOf(row);
  tasks.counts[id] = value;
  if (mayClaimAgain) tasks.claimed = tasks.claimed.filter((key) => key !== id);
  player.push('manage_task_cmd', 'S2C_PUSH_UPDATE_TASK', { actVals: pointsOf(player), tasks: [entry(player, row)] });
}

/** Starts the daily and weekly lists over, with their chests. */
export function resetLists(player: Player): void {
  const { counts } = Object.assign(tasksOf(player), { claimed: [] });
  for (const { taskId } of EVERYDAY) delete counts[taskId];
  tellLists(player);
}

function tellLists(player: Player): void {
  const tasks = EVERYDAY.filter((row) => isOffered(player, row)).map((row) => entry(player, row));
  player.push('manage_task_cmd', 'S2C_PUSH_UPDATE_TASK', { actVals: pointsOf(player), tasks });
}

/**
 * Goes to the next task of the main line. Crops that are already growing count for it, so that nobody has to wait for an
 * empty field.
 */
function goOn(player: Player, doneId: number): Row | undefined {
  const tasks = player.data('tasks');
  delete tasks.counts[doneId];
  const next = MAIN[++tasks.main];
  if (next?.targetType === (Deed.Plant as number)) tasks.counts[next.taskId] = growing(player, thingOf(next) ?? 0);
  return next;
}

/** Claims a task or chest. Error codes: 1 already claimed, 2 not completed, 3 no room for the reward. */
function claim(player: Player, type: number, id: number) {
  const { claimed } = tasksOf(player);
  const chest = chests.find(({ taskId, taskType }) => taskId === id && taskType === type);
  const task = chest ? undefined : openTasks(player).find(({ taskId }) => taskId === id);
  const wanted = chest ?? task;
  if (!wanted || claimed.includes(keyOf(wanted))) return { errCode: 1 };
  const points = pointsOf(player)[isWeekly(type) ? 1 : 0];
  if ((task ? countOf(player, task) : points) < wanted.checkVal) return { errCode: 2 };
  const reward = unpacked(player, goodsIn(wanted.reward));
  if (!hasRoom(player, reward)) return { errCode: 3 };
  const next = task?.taskType === Kind.Main ? goOn(player, id) : undefined;
  if (task?.taskType !== Kind.Main) claimed.push(keyOf(wanted));
  giveReward(player, reward);
  return { errCode: 0, rewards: onWire(reward), newTask: next ? [entry(player, next)] : [] };
}

const WON: Partial<Record<GamePattern, Deed>> = {
  [GamePattern.CLASSIC]: Deed.WinClassic,
  [GamePattern.WILD_SKYFLOOR]: Deed.WinSkyAndFloor,
};

function countGame(player: Player, { pattern, wins }: Happenings['played']): void {
  done(player, Deed.Play);
  if (!wins) return;
  done(player, Deed.Win);
  const own = WON[pattern as GamePattern];
  if (own) done(player, own);
}

export const tasks: Module = (server) => {
  server.keep('tasks', () => ({ day: 0, week: 0, main: 0, counts: {}, claimed: [] }));

  server.happened.on('newDay', tellLists);
  server.happened.on('deed', (player, { deed, thing, count: by }) => count(player, deed, thing, by));
  server.happened.on('played', countGame);
  server.happened.on('playedWithFriends', countGame);
  server.on('manage_task_cmd', {
    C2S_TASK_HALL_NEW: (player) => say('manage_task_cmd', 'S2C_TASK_HALL_NEW', taskHall(player)),
    C2S_FINSH_TASK_NEW(player, { taskType, taskId }) {
      const result = claim(player, taskType, taskId);
      const actVals = result.errCode === 0 ? pointsOf(player) : [];
      return say('manage_task_cmd', 'S2C_FINSH_TASK_NEW', { taskType, taskId, actVals, ...result });
    },
  });
};
