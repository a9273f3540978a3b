// Two activities for games with sky and floor wild cards: weekly tasks, and a monthly event with a card face as reward.

import { dayText } from '#protocol/calendar.ts';
import { GamePattern } from '#protocol/cards.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { GoodKind, RewardStatus } from '#protocol/numbers.ts';
import { seconds } from '../clock.ts';
import { gainOf } from '../gains.ts';
import type { Good } from '../goods.ts';
import type { Happenings } from '../happenings.ts';
import { BEANS, COUNTER, LOOK, SUPER_DOUBLE } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';
import { refuse } from '../web.ts';
import { thisMonth, thisWeek } from './periods.ts';
import { TaskBook, type TaskRow } from './taskBook.ts';

type Hand = Happenings['played'];
type Event = MessageFields<'dayActivity', 'S2C_TDLZ_ACT_INFO'>;

const CARD_FACE = 6001;
const HIGH = 100;

const inSkyWild =
  (counts: (hand: Hand) => boolean) =>
  (hand: Hand): number =>
    hand.pattern === GamePattern.WILD_SKYFLOOR && counts(hand) ? 1 : 0;
const any = inSkyWild(() => true);
const won = inSkyWild(({ wins }) => wins);
const wonHigh = inSkyWild(({ wins, multiple }) => wins && multiple >= HIGH);

const row = (
  id: number,
  text: string,
  target: number,
  counts: NonNullable<TaskRow['counts']>,
  ...rewards: [item: number, num: number][]
): TaskRow => ({ id, text, target, counts, rewards: rewards.map(([item, num]) => ({ id: item, num })) });

// oxfmt-ignore
const weekly = new TaskBook('skyWild', [
  row(1, '完成3局天地癞子', 3, any, [BEANS, 50_000]),
  row(2, '完成10局天地癞子', 10, any, [BEANS, 200_000], [COUNTER, 1]),
  row(3, '完成30局天地癞子', 30, any, [BEANS, 600_000], [LOOK, 2]),
  row(4, '天地癞子获胜3局', 3, won, [BEANS, 100_000]),
  row(5, '天地癞子获胜15局', 15, won, [BEANS, 500_000], [SUPER_DOUBLE, 2]),
  row(6, `天地癞子以${HIGH}倍以上获胜5局`, 5, wonHigh, [BEANS, 800_000], [SUPER_DOUBLE, 3]),
], thisWeek);

const PLAY = 1;
const face: Good = { id: CARD_FACE, num: 1, type: GoodKind.PokerFace };
const event = new TaskBook(
  'skyWildEvent',
  [
    row(1, '活动期间，完成5局天地癞子', 5, any, [BEANS, 100_000]),
    row(2, '活动期间，天地癞子获胜10局', 10, won, [BEANS, 400_000], [COUNTER, 2]),
    row(3, '活动期间，完成50局天地癞子', 50, any, [BEANS, 1_200_000], [SUPER_DOUBLE, 3]),
    { ...row(4, '活动期间，天地癞子获胜40局', 40, won), rewards: [face], again: [{ id: BEANS, num: 2_000_000 }] },
  ],
  thisMonth,
);

const eventTask = (player: Player, task: TaskRow) => ({
  taskID: task.id,
  type: PLAY,
  desc: task.text,
  count: event.progress(player, task),
  targetVal: task.target,
  state: event.isClaimed(player, task) ? 1 : 0,
  rewards: event.rewardsOf(player, task).map(({ id, num }) => ({ id, cnt: num })),
});

export function eventInfo(player: Player): Event {
  const { start, end } = thisMonth(player.server.clock.now());
  return {
    switch: 1,
    allFinish: event.rows.every((task) => event.isClaimed(player, task)),
    startTime: seconds(start),
    endTime: seconds(end) - 1,
    tActTask: event.rows.map((task) => eventTask(player, task)),
  };
}

function statusOf(player: Player, task: (typeof weekly.rows)[number]): number {
  if (weekly.isClaimed(player, task)) return RewardStatus.Claimed;
  return weekly.isOpen(player, task) ? RewardStatus.Claimable : RewardStatus.None;
}

/** How many rewards can be claimed; the lobby shows the number. */
export const skyWildRewards = (player: Player): number => weekly.openRows(player).length;

const REFUSALS = { unfinished: 1, missing: 2 } as const;

export function openSkyWild(server: GameServer): void {
  server.happened.on('played', (player, hand) => {
    weekly.play(player, hand);
    const moved = event.play(player, hand);
    if (moved.length === 0) return;
    player.push('dayActivity', 'S2C_TDLZ_ACT_PROGRESS', { tActTask: moved.map((task) => eventTask(player, task)) });
  });

  server.greet('dayActivity', 'S2C_TDLZ_ACT_INFO', eventInfo);
  server.on('dayActivity', {
    C2S_TDLZ_ACT_INFO: (player) => say('dayActivity', 'S2C_TDLZ_ACT_INFO', eventInfo(player)),
    C2S_TDLZ_ACT_REWARD(player, { taskID }) {
      const rewards = event.claim(player, taskID);
      return typeof rewards === 'string'
        ? say('dayActivity', 'S2C_TDLZ_ACT_REWARD', { errCode: REFUSALS[rewards] })
        : say('dayActivity', 'S2C_TDLZ_ACT_REWARD', { rewards: rewards.map(({ id, num }) => ({ id, cnt: num })) });
    },
  });

  server.web.on({
    'newTask lzTask'(player) {
      const { start, end } = thisWeek(server.clock.now());
      const task = weekly.rows.map((one) => ({
        id: one.id,
        status: statusOf(player, one),
        tips: one.text,
        finish: weekly.progress(player, one),
        num: one.target,
        reward: one.rewards.map(({ id, num }) => ({ tid: id, num })),
      }));
      return { startTime: dayText(start, '.'), endTime: dayText(end - 1, '.'), task };
    },
    'newTask lzReward'(player, [id]) {
      const rewards = weekly.claim(player, Number(id));
      return typeof rewards === 'string' ? refuse('任务未完成') : rewards.map(gainOf);
    },
  });
}
