// Seven days of tasks for new players. Each day with a login unlocks the next day's tasks.

import { dayOf, seconds, startOfDay } from '../clock.ts';
import { award } from '../goods.ts';
import type { Happenings } from '../happenings.ts';
import { sendRest } from '../mail/box.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { DAYS, NOVICE_TASKS, OPEN_FOR, type NoviceTask } from './noviceTable.ts';

declare global {
  interface AccountSections {
    /** The first day, the last day with a login, and the number of such days; progress by task, and the claimed tasks. */
    novice: { begin: number; last: number; logins: number; done: Record<number, number>; got: number[] };
  }
}

type Hand = Happenings['played'];
type Record_ = AccountSections['novice'];

const isDone = ({ done }: Record_, { id, target }: NoviceTask): boolean => (done[id] ?? 0) >= target;
const isClaimable = (record: Record_, task: NoviceTask): boolean =>
  isDone(record, task) && !record.got.includes(task.id);

/** Sends the rewards of completed but unclaimed tasks by mail. */
function settle(player: Player, record: Record_): void {
  const due = NOVICE_TASKS.flat().filter((task) => isClaimable(record, task));
  record.got.push(...due.map(({ id }) => id));
  const goods = due.flatMap(({ gifts }) => gifts.map(([id, num]) => ({ id, num })));
  sendRest(player, '新手礼包', '新手礼包已经结束，您还有奖励没有领取', goods);
}

/** Null when the seven days are over. */
function recordOf(player: Player): Record_ | null {
  const record = player.data('novice');
  const today = dayOf(player.server.clock.now());
  if (record.begin === 0) record.begin = today;
  if (today >= record.begin + OPEN_FOR) {
    settle(player, record);
    return null;
  }
  if (record.last !== today) Object.assign(record, { last: today, logins: Math.min(DAYS, record.logins + 1) });
  return record;
}

export const isNewcomer = (player: Player): boolean => recordOf(player) !== null;

const counts: Record<NoviceTask['kind'], (hand: Hand) => number> = {
  play: () => 1,
  win: ({ wins }) => (wins ? 1 : 0),
  beans: ({ change }) => Math.max(0, change),
  multiple: ({ multiple }) => multiple,
};

/** Tasks of days that are still locked don't count. Multiples keep their maximum, everything else adds up. */
function count(player: Player, hand: Hand): void {
  const record = recordOf(player);
  if (!record) return;
  for (const task of NOVICE_TASKS.slice(0, record.logins).flat()) {
    if (isDone(record, task)) continue;
    const before = record.done[task.id] ?? 0;
    const more = counts[task.kind](hand);
    record.done[task.id] = Math.min(task.target, task.kind === 'multiple' ? Math.max(before, more) : before + more);
    if (isDone(record, task)) player.push('dayActivity', 'S2C_ACTIV_REDDOT_TIP', { tipID: RED_POINT });
  }
}

const RED_POINT = 7;
enum Refused {
  over = -1,
  closed = 1,
  notDone = 2,
  claimed = 3,
}

export const novice: Module = (server) => {
  server.keep('novice', () => ({ begin: 0, last: 0, logins: 0, done: {}, got: [] }));
  server.happened.on('played', count);
  server.happened.on('playedWithFriends', count);

  server.on('dayActivity', {
    C2S_NEW_PLAYER_7DAY_ACT(player) {
      const record = recordOf(player);
      if (!record) return say('dayActivity', 'S2C_NEW_PLAYER_7DAY_ACT', { errCode: Refused.over });
      const { begin, logins, done, got } = record;
      const dayMsg = NOVICE_TASKS.map((tasks, index) => ({
        day: index + 1,
        isActivation: index < logins,
        tasks: tasks.map(({ id, desc, target, gifts }) => ({
          id,
          desc,
          Progress: [done[id] ?? 0, target],
          isGot: got.includes(id),
          rewards: gifts.map(([item, cnt]) => ({ id: item, cnt })),
        })),
      }));
      const times = [begin, begin + OPEN_FOR].map((day) => seconds(startOfDay(day)));
      return say('dayActivity', 'S2C_NEW_PLAYER_7DAY_ACT', { actInfo: { times, logDayIndex: logins, dayMsg } });
    },

    C2S_FINSH_NP7D_TASK(player, { day, id }) {
      const refuse = (errCode: Refused) => say('dayActivity', 'S2C_FINSH_NP7D_TASK', { errCode });
      const record = recordOf(player);
      const task = NOVICE_TASKS[day - 1]?.find((one) => one.id === id);
      if (!record || !task) return refuse(Refused.over);
      if (day > record.logins) return refuse(Refused.closed);
      if (record.got.includes(id)) return refuse(Refused.claimed);
      if (!isClaimable(record, task)) return refuse(Refused.notDone);
      record.got.push(id);
      award(
        player,
        task.gifts.map(([item, num]) => ({ id: item, num })),
      );
      return say('dayActivity', 'S2C_FINSH_NP7D_TASK', { list: task.gifts.map(([item, cnt]) => ({ id: item, cnt })) });
    },
  });
};
