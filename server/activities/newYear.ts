// The new year's gift: completing one of four tasks earns it.

import { calendarDay } from '#protocol/calendar.ts';
import { GoodKind, RewardStatus } from '#protocol/numbers.ts';
import { dayOf, seconds, startOfDay } from '../clock.ts';
import type { Good } from '../goods.ts';
import { BEANS } from '../items.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';
import { refuse } from '../web.ts';
import type { Period } from './periods.ts';
import { TaskBook, type TaskRow } from './taskBook.ts';

const JANUARY = 0;
const DECEMBER = 11;
/** The event runs from 25 December to 5 January. */
const FIRST = 25;
const LAST = 5;
/** 龙门锦鲤, a frame that fits every year. */
const FRAME: Good = { id: 114, num: 1, type: GoodKind.Border };
/** `again`: for players who already have the frame, from the shop or from last year. */
const GIFT = { rewards: [FRAME], again: [{ id: BEANS, num: 2_000_000, type: GoodKind.Item }] };

const turnTo = (year: number): Period => ({
  number: year,
  start: startOfDay(dayOf(Date.UTC(year - 1, DECEMBER, FIRST))),
  end: startOfDay(dayOf(Date.UTC(year, JANUARY, LAST)) + 1),
});

/** The current event, or the next one. */
function turnOfYear(time: number): Period {
  const { year } = calendarDay(time);
  const own = turnTo(year);
  return time < own.end ? own : turnTo(year + 1);
}

const DAYS: TaskRow = { id: 1, text: '累计登录2天', target: 2, ...GIFT };
const SPENDING: TaskRow = { id: 4, text: '消费60钻石', target: 60, ...GIFT };
const tasks = new TaskBook(
  'newYear',
  [
    DAYS,
    { id: 2, text: '完成20局对局', target: 20, ...GIFT, counts: () => 1 },
    { id: 3, text: '赢得8局对局', target: 8, ...GIFT, counts: ({ wins }) => (wins ? 1 : 0) },
    SPENDING,
  ],
  turnOfYear,
  true,
);

declare global {
  interface AccountSections {
    /** The last day that was counted as a login. */
    newYear: { day: number };
  }
}

export function isNewYear(time: number): boolean {
  const { start, end } = turnOfYear(time);
  return time >= start && time < end;
}

function statusOf(player: Player): number {
  if (tasks.rows.some((row) => tasks.isClaimed(player, row))) return RewardStatus.Claimed;
  const isOpen = isNewYear(player.server.clock.now());
  return isOpen && tasks.openRows(player).length > 0 ? RewardStatus.Claimable : RewardStatus.None;
}

export function openNewYear(server: GameServer): void {
  const isOpen = (): boolean => isNewYear(server.clock.now());
  server.keep('newYear', () => ({ day: 0 }));
  for (const played of ['played', 'playedWithFriends'] as const)
    server.happened.on(played, (player, hand) => {
      if (isOpen()) tasks.play(player, hand);
    });
  server.happened.on('spent', (player, diamonds) => {
    if (isOpen()) tasks.add(player, SPENDING, diamonds);
  });
  const countDay = (player: Player): void => {
    tasks.turn(player);
    const login = player.data('newYear');
    const day = dayOf(server.clock.now());
    if (!isOpen() || login.day === day) return;
    login.day = day;
    tasks.add(player, DAYS, 1);
  };
  // A player who stays past midnight has been here on both days.
  server.onDay(countDay);

  server.web.on({
    'springWelfare init'(player) {
      const { start, end } = turnOfYear(server.clock.now());
      const shown = tasks.rows.find((row) => tasks.isClaimed(player, row)) ?? DAYS;
      return {
        status: statusOf(player),
        timeBet: [seconds(start), seconds(end) - 1],
        task: tasks.rows.map((row) => ({ tips: row.text, finish: tasks.progress(player, row), num: row.target })),
        reward: tasks.rewardsOf(player, shown).map(({ id, type }) => ({ tid: id, type: type! })),
      };
    },
    'springWelfare reward'(player) {
      const [row] = tasks.openRows(player);
      if (!isOpen()) return refuse('活动已结束');
      if (!row || statusOf(player) !== RewardStatus.Claimable) return refuse('暂无可领取的奖励');
      const rewards = tasks.claim(player, row.id) as Good[];
      return rewards.map(({ id, num, type }) => ({ tid: id, num, type: type! }));
    },
  });
}
