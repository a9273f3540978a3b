// The first seven days of a farm: each day unlocks tasks, and their points open chests.

import chests from '#assets/gameJson-assets/configs/cfg_sevenDayActivity.json' with { type: 'json' };
import rows from '#assets/gameJson-assets/configs/cfg_sevenDayTask.json' with { type: 'json' };
import { dayOf, seconds, startOfDay } from '../clock.ts';
import { type Good, hasRoom, onWire, unpacked } from '../goods.ts';
import { sendRest } from '../mail/box.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { Deed, thingOf } from './deeds.ts';
import { giveReward } from './experience.ts';
import { keyOf, standing, total } from './ledger.ts';
import { goodsIn, RULES } from './tables.ts';

declare global {
  interface AccountSections {
    /** `start`: the first day. `before`: the deeds done before it. `logins`: days with a login, up to `day`. */
    sevenDay: {
      start: number;
      before: Record<string, number>;
      day: number;
      logins: number;
      tasks: number[];
      chests: number[];
      /** The seven days have ended, but unclaimed rewards have not been sent by mail yet. */
      isDue: boolean;
    };
  }
}

type Row = (typeof rows)[0];
type Chest = (typeof chests)[0];
const enum Kind {
  Task = 1,
  Chest = 2,
}
const enum State {
  Ready = -1,
  Running = 0,
  Claimed = 1,
}
const FEATURE = 12;
const RED_POINT = 8;
const DAYS = 7;
/** The last chest also holds clothes, for men and for women. */
const SKINS = [21_131, 21_231] as const;

/** The record of the seven days, which begin with the first login. */
function daysOf(player: Player): AccountSections['sevenDay'] {
  const own = player.data('sevenDay');
  const day = dayOf(player.server.clock.now());
  if (own.day === day) return own;
  if (own.start === 0) {
    own.start = day;
    for (const row of rows) own.before[keyOf(row.taskType, thingOf(row))] = total(player, row.taskType, thingOf(row));
  }
  const end = own.start + RULES.sevendayOpentimes;
  if (day < end) own.logins++;
  else if (own.day < end) own.isDue = true;
  own.day = day;
  return own;
}

const isOver = (player: Player): boolean => endOf(player) <= player.server.clock.now();
const endOf = (player: Player): number => startOfDay(daysOf(player).start + RULES.sevendayOpentimes);
const openDayOf = (player: Player): number => {
  const { day, start } = daysOf(player);
  return Math.min(DAYS, day - start + 1);
};

/** Progress of a task. Deeds from before the seven days don't count, except for those measured by the current state. */
function countOf(player: Player, row: Row): number {
  const { logins, before } = daysOf(player);
  if (row.taskType === (Deed.LoginDays as number)) return logins;
  const thing = thingOf(row);
  const now = total(player, row.taskType, thing);
  return standing(player, row.taskType, thing) ?? now - (before[keyOf(row.taskType, thing)] ?? 0);
}

function stateOf(player: Player, row: Row): State {
  if (daysOf(player).tasks.includes(row.taskId)) return State.Claimed;
  return countOf(player, row) >= row.checkVal ? State.Ready : State.Running;
}

const openRows = (player: Player): Row[] => {
  const openDay = isOver(player) ? 0 : openDayOf(player);
  return rows.filter(({ day }) => day <= openDay);
};

const pointsOf = (player: Player): number => {
  const claimed = new Set(daysOf(player).tasks);
  return rows.reduce((sum, { taskId, integral }) => sum + (claimed.has(taskId) ? integral : 0), 0);
};

function fullChests(player: Player): Chest[] {
  const { chests: claimed } = daysOf(player);
  const points = pointsOf(player);
  return chests.filter(({ taskId, integral }) => points >= integral && !claimed.includes(taskId));
}

const goodsOf = (player: Player, chest: Chest): Good[] => [
  ...goodsIn(chest.Reward),
  ...(chest === chests.at(-1) ? [{ id: SKINS[player.data('farm').sex === 0 ? 0 : 1], num: 1 }] : []),
];

const hasReward = (player: Player): boolean =>
  !isOver(player) &&
  (fullChests(player).length > 0 || openRows(player).some((row) => stateOf(player, row) === State.Ready));

/** Sends unclaimed rewards by mail, with the chests that their points open. */
function settle(player: Player): void {
  const own = daysOf(player);
  if (!own.isDue) return;
  own.isDue = false;
  const done = rows.filter((row) => stateOf(player, row) === State.Ready);
  own.tasks.push(...done.map(({ taskId }) => taskId));
  const full = fullChests(player);
  own.chests.push(...full.map(({ taskId }) => taskId));
  const goods = [
    ...done.flatMap(({ taskReward }) => goodsIn(taskReward)),
    ...full.flatMap((chest) => goodsOf(player, chest)),
  ];
  sendRest(player, '七日之约奖励', '七日之约已经结束，您还有奖励没有领取', goods);
}

/** The activity's entry in the farm's list of features. */
export const sevenDayFeature = (player: Player) => ({
  moduleId: FEATURE,
  status: isOver(player) ? 0 : 1,
  closeTime: seconds(endOf(player)),
});

/** Error codes: -1 no such task, 1 locked, 2 not completed, 3 already claimed, 4 no room for the reward. */
function claim(player: Player, kind: number, id: number) {
  const own = daysOf(player);
  const [claimed, row, chest] =
    kind === (Kind.Chest as number)
      ? [own.chests, undefined, chests.find(({ taskId }) => taskId === id)]
      : [own.tasks, rows.find(({ taskId }) => taskId === id), undefined];
  if (!row && !chest) return { errCode: -1 };
  if (isOver(player) || (row && row.day > openDayOf(player))) return { errCode: 1 };
  if (claimed.includes(id)) return { errCode: 3 };
  if (row ? countOf(player, row) < row.checkVal : pointsOf(player) < chest!.integral) return { errCode: 2 };
  const reward = unpacked(player, row ? goodsIn(row.taskReward) : goodsOf(player, chest!));
  if (!hasRoom(player, reward)) return { errCode: 4 };
  giveReward(player, reward);
  claimed.push(id);
  return { addActiveVal: row?.integral ?? 0, reward: onWire(reward) };
}

export const sevenDay: Module = (server) => {
  server.keep('sevenDay', () => ({ start: 0, before: {}, day: 0, logins: 0, tasks: [], chests: [], isDue: false }));
  server.redPoints.set(RED_POINT, hasReward);

  server.onDay(settle);

  server.happened.on('deed', (player, { deed, thing, count }) => {
    const isDone = (row: Row): boolean => {
      if (row.taskType !== (deed as number) || (thingOf(row) ?? thing) !== thing) return false;
      const now = countOf(player, row);
      return now >= row.checkVal && now - count < row.checkVal;
    };
    if (openRows(player).some(isDone)) player.push('manage_hall_cmd', 'S2C_REDDOT_INFO', { tipsIds: [RED_POINT] });
  });

  server.on('manage_activity_cmd', {
    C2S_GET_7DAY_INFO(player) {
      if (isOver(player)) return say('manage_activity_cmd', 'S2C_RET_7DAY_INFO', { errCode: 1 });
      return say('manage_activity_cmd', 'S2C_RET_7DAY_INFO', {
        homeData: {
          actLeftTime: seconds(endOf(player)),
          openDay: openDayOf(player),
          activeVal: pointsOf(player),
          activeId: daysOf(player).chests,
          taskList: rows.map((row) => ({
            tid: row.taskId,
            state: stateOf(player, row),
            nowVal: countOf(player, row),
          })),
        },
      });
    },
    C2S_GET_FINSH_7DAY: (player, { aType, tid }) =>
      say('manage_activity_cmd', 'S2C_RET_FINSH_7DAY', claim(player, aType, tid)),
  });
};
