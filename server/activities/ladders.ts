// Rewards for payments and for spent diamonds, in steps: in total, per month and per day.

import type { MessageFields } from '#protocol/messages.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { seconds, startOfDay } from '../clock.ts';
import type { Good } from '../goods.ts';
import { award } from '../goods.ts';
import { BEANS, COUNTER, LOOK, SUPER_DOUBLE } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';
import { thisMonth, today } from './periods.ts';
import { sendOfActivity } from './rest.ts';

const CHOICE_PACK = 71;
export const SCORE = 72;

interface Step {
  id: number;
  /** Yuan or diamonds needed for the step. */
  need: number;
  rewards: [main: Good, ...more: Good[]];
}

type Reward = [id: number, num: number];

const good = ([id, num]: Reward): Good => ({ id, num, type: GoodKind.Item });

const step = (id: number, need: number, main: Reward, ...more: Reward[]): Step => ({
  id,
  need,
  rewards: [good(main), ...more.map(good)],
});

// oxfmt-ignore
const PAID = {
  ever: [
    step(1, 6, [BEANS, 600_000], [COUNTER, 3]),
    step(2, 30, [BEANS, 3_000_000], [LOOK, 5]),
    step(3, 98, [BEANS, 10_000_000], [SUPER_DOUBLE, 5]),
    step(4, 198, [BEANS, 20_000_000], [CHOICE_PACK, 1]),
    step(5, 328, [BEANS, 35_000_000], [SUPER_DOUBLE, 10]),
    step(6, 648, [BEANS, 80_000_000], [CHOICE_PACK, 3]),
    step(7, 1000, [BEANS, 120_000_000], [CHOICE_PACK, 5]),
    step(8, 2000, [BEANS, 250_000_000], [CHOICE_PACK, 10]),
  ],
  month: [
    step(1, 12, [BEANS, 1_200_000], [COUNTER, 5]),
    step(2, 68, [BEANS, 7_000_000], [LOOK, 10]),
    step(3, 168, [BEANS, 18_000_000], [SUPER_DOUBLE, 10]),
    step(4, 388, [BEANS, 45_000_000], [CHOICE_PACK, 2]),
  ],
  day: [
    step(1, 6, [BEANS, 400_000], [COUNTER, 1]),
    step(2, 30, [BEANS, 2_000_000], [LOOK, 2]),
    step(3, 98, [BEANS, 7_000_000], [SUPER_DOUBLE, 3]),
  ],
} as const;

/** The score is spent on rewards of its own page. */
const SPENT = {
  day: [step(1, 20, [SCORE, 10]), step(2, 100, [SCORE, 60]), step(3, 300, [SCORE, 200])],
  month: [step(1, 500, [SCORE, 300], [BEANS, 2_000_000]), step(2, 2000, [SCORE, 1500], [BEANS, 10_000_000])],
  /** Earned again each time this many more diamonds are spent. */
  each: [step(1, 50, [SCORE, 15])],
} as const;

type Ladder = 'paidEver' | 'paidMonth' | 'paidDay' | 'spentDay' | 'spentMonth' | 'spentEach';

declare global {
  interface AccountSections {
    /** What was paid and spent on the current day and in the current month, and which steps were claimed. */
    ladders: {
      day: number;
      month: number;
      paid: { day: number; month: number };
      spent: { day: number; month: number };
      claimed: Partial<Record<Ladder, number[]>>;
      /** The last day and the last month with a payment, each with its number and the yuan paid in it. */
      last?: Partial<Record<'day' | 'month', [number: number, yuan: number]>>;
    };
  }
}

/** Item → reward type, by which the client shows a step's main reward. */
const REWARD_TYPES: Readonly<Record<number, number>> = { [BEANS]: 1, 58: 2, [CHOICE_PACK]: 3, [SCORE]: 4, 59: 5 };
const REFUSED = 1;

const OF_DAY: readonly Ladder[] = ['paidDay', 'spentDay'];
const OF_MONTH: readonly Ladder[] = ['paidMonth', 'spentMonth', 'spentEach'];

/** The player's counts, reset when a new day or month has begun. */
function ledger(player: Player): AccountSections['ladders'] {
  const book = player.data('ladders');
  const now = player.server.clock.now();
  const [day, month] = [today(now).number, thisMonth(now).number];
  const [isNewDay, isNewMonth] = [book.day !== day, book.month !== month];
  if (isNewDay || isNewMonth) settle(player, [...(isNewDay ? OF_DAY : []), ...(isNewMonth ? OF_MONTH : [])]);
  if (isNewDay) {
    book.last = { ...book.last, day: [book.day, book.paid.day] };
    Object.assign(book, { day, paid: { ...book.paid, day: 0 }, spent: { ...book.spent, day: 0 } });
    book.claimed = { ...book.claimed, paidDay: [], spentDay: [] };
  }
  if (isNewMonth) {
    book.last = { ...book.last, month: [book.month, book.paid.month] };
    Object.assign(book, { month, paid: { ...book.paid, month: 0 }, spent: { ...book.spent, month: 0 } });
    book.claimed = { ...book.claimed, paidMonth: [], spentMonth: [], spentEach: [] };
  }
  return book;
}

/** Sends unclaimed rewards of paid steps by mail. */
function settle(player: Player, ladders: readonly Ladder[]): void {
  const goods = ladders.flatMap((ladder) =>
    RULES[ladder].steps.filter((one) => isOpen(player, ladder, one)).flatMap((one) => dueOf(player, ladder, one)),
  );
  sendOfActivity(
    player,
    goods.map(({ id, num }) => ({ id, num })),
  );
}

/**
 * Counts a payment for the day or month in which the order was made. If that is over, the steps it completes are sent by
 * mail.
 */
function countPaid(player: Player, span: 'day' | 'month', number: number, yuan: number): void {
  const { paid, last } = ledger(player);
  const before = last?.[span];
  if (before?.[0] !== number) {
    paid[span] += yuan;
    return;
  }
  const reached = PAID[span].filter(({ need }) => need > before[1] && need <= before[1] + yuan);
  before[1] += yuan;
  sendOfActivity(
    player,
    reached.flatMap(({ rewards }) => rewards.map(({ id, num }) => ({ id, num }))),
  );
}

/** In yuan. */
export const paidToday = (player: Player): number => ledger(player).paid.day;

/** `done`: the player's progress on the ladder. */
const RULES: Record<Ladder, { steps: readonly Step[]; done: (player: Player) => number }> = {
  paidEver: { steps: PAID.ever, done: (player) => player.data('payments').yuan },
  paidMonth: { steps: PAID.month, done: (player) => player.data('ladders').paid.month },
  paidDay: { steps: PAID.day, done: (player) => player.data('ladders').paid.day },
  spentDay: { steps: SPENT.day, done: (player) => player.data('ladders').spent.day },
  spentMonth: { steps: SPENT.month, done: (player) => player.data('ladders').spent.month },
  spentEach: { steps: SPENT.each, done: (player) => player.data('ladders').spent.month },
};

const claimsOf = (player: Player, ladder: Ladder, id: number): number =>
  (player.data('ladders').claimed[ladder] ?? []).filter((one) => one === id).length;

/** The player's progress, and whether the step can't be claimed again. */
function stateOf(player: Player, ladder: Ladder, { id, need }: Step): { done: number; isOver: boolean } {
  const done = RULES[ladder].done(player);
  const claims = claimsOf(player, ladder, id);
  return ladder === 'spentEach' ? { done: done - claims * need, isOver: false } : { done, isOver: claims > 0 };
}

const isOpen = (player: Player, ladder: Ladder, step: Step): boolean => {
  const { done, isOver } = stateOf(player, ladder, step);
  return !isOver && done >= step.need;
};

/** A step that repeats is claimed as often as it was completed, with one tap. */
const timesOf = (player: Player, ladder: Ladder, step: Step): number =>
  ladder === 'spentEach' ? Math.floor(stateOf(player, ladder, step).done / step.need) : 1;

const dueOf = (player: Player, ladder: Ladder, step: Step): Good[] =>
  step.rewards.map((reward) => ({ ...reward, num: timesOf(player, ladder, step) * reward.num }));

const rewardsOf = ({ rewards }: { rewards: readonly Good[] }) =>
  rewards.map(({ id, num, type = GoodKind.Item }) => ({ id, cnt: num, type }));

const record = (player: Player, ladder: Ladder, step: Step) => {
  const { done, isOver } = stateOf(player, ladder, step);
  const [{ id, num }] = step.rewards;
  const common = { id: step.id, type: REWARD_TYPES[id] ?? 0, count: num, state: isOver ? 1 : 0 };
  return { ...common, done, need: step.need, rewards: rewardsOf(step) };
};

function paidSteps(player: Player, ladder: Ladder) {
  ledger(player);
  return RULES[ladder].steps
    .map((one) => record(player, ladder, one))
    .map(({ done, need, ...step }) => ({ ...step, recharge: done, needRecharge: need }));
}

/** The ladders by their numbers in messages. */
const SPENDING: Readonly<Record<number, Ladder>> = { 1: 'spentDay', 2: 'spentMonth', 3: 'spentEach' };

function spentSteps(player: Player) {
  ledger(player);
  return Object.entries(SPENDING).flatMap(([taskID, ladder]) =>
    RULES[ladder].steps
      .map((one) => record(player, ladder, one))
      .map(({ done, need, ...step }) => ({ ...step, taskID: Number(taskID), consume: done, needConsume: need })),
  );
}

function claim(
  player: Player,
  ladder: Ladder | undefined,
  id: number,
): MessageFields<'dayActivity', 'S2C_RECHARGE_REWARD'> {
  const { claimed } = ledger(player);
  const found = ladder && RULES[ladder].steps.find((one) => one.id === id);
  if (!found || !isOpen(player, ladder, found)) return { errCode: REFUSED };
  const rewards = dueOf(player, ladder, found);
  claimed[ladder] = [...(claimed[ladder] ?? []), ...Array<number>(timesOf(player, ladder, found)).fill(id)];
  award(player, rewards);
  return { rewards: rewardsOf({ rewards }) };
}

const EVER = 1;
/** Red points of these ladders, by their numbers in messages. */
const DOTS: readonly (readonly [tip: number, ladders: readonly Ladder[]])[] = [
  [EVER, ['paidEver']],
  [2, ['paidMonth', 'paidDay']],
  [3, ['spentDay', 'spentMonth', 'spentEach']],
];

export function ladderDots(player: Player): number[] {
  ledger(player);
  const isDue = (ladder: Ladder): boolean => RULES[ladder].steps.some((one) => isOpen(player, ladder, one));
  return DOTS.filter(([, ladders]) => ladders.some(isDue)).map(([tip]) => tip);
}

/** Applies a change, then lights the red points of newly completed steps. */
function count(player: Player, add: () => void): void {
  const before = ladderDots(player);
  add();
  for (const tipID of ladderDots(player)) {
    if (!before.includes(tipID)) player.push('dayActivity', 'S2C_ACTIV_REDDOT_TIP', { tipID });
  }
}

export function openLadders(server: GameServer): void {
  server.keep('ladders', () => ({
    day: 0,
    month: 0,
    paid: { day: 0, month: 0 },
    spent: { day: 0, month: 0 },
    claimed: {},
  }));
  server.happened.on('paid', (player, { yuan, day }) => {
    count(player, () => {
      countPaid(player, 'day', day, yuan);
      countPaid(player, 'month', thisMonth(startOfDay(day)).number, yuan);
    });
    // The total already includes this payment.
    const all = player.data('payments').yuan;
    if (PAID.ever.some(({ need }) => need > all - yuan && need <= all)) {
      player.push('dayActivity', 'S2C_ACTIV_REDDOT_TIP', { tipID: EVER });
    }
  });
  server.happened.on('spent', (player, diamonds) =>
    count(player, () => {
      const { spent } = ledger(player);
      spent.day += diamonds;
      spent.month += diamonds;
    }),
  );

  const window = () => {
    const { start, end } = thisMonth(server.clock.now());
    return { startTime: seconds(start), endTime: seconds(end) - 1 };
  };
  server.on('dayActivity', {
    C2S_ACCRUAL_RECHARGE: (player) =>
      say('dayActivity', 'S2C_ACCRUAL_RECHARGE', { rechInfo: paidSteps(player, 'paidEver') }),
    C2S_ACTIV_ACCRUAL_RECHARGE: (player) =>
      say('dayActivity', 'S2C_ACTIV_ACCRUAL_RECHARGE', { ...window(), rechInfo: paidSteps(player, 'paidMonth') }),
    C2S_DAY_RECHARGE: (player) =>
      say('dayActivity', 'S2C_DAY_RECHARGE', { ...window(), rechInfo: paidSteps(player, 'paidDay') }),
    C2S_ACTIV_CONSUME: (player) =>
      say('dayActivity', 'S2C_ACTIV_CONSUME', { ...window(), consuInfo: spentSteps(player) }),
    C2S_RECHARGE_REWARD: (player, { id }) => say('dayActivity', 'S2C_RECHARGE_REWARD', claim(player, 'paidEver', id)),
    C2S_ACTIV_RECHARGE_REWARD: (player, { id }) =>
      say('dayActivity', 'S2C_ACTIV_RECHARGE_REWARD', claim(player, 'paidMonth', id)),
    C2S_DAY_RECHARGE_REWARD: (player, { id }) =>
      say('dayActivity', 'S2C_DAY_RECHARGE_REWARD', claim(player, 'paidDay', id)),
    C2S_ACTIV_CONSUME_REWARD: (player, { taskID, id }) =>
      say('dayActivity', 'S2C_ACTIV_CONSUME_REWARD', claim(player, SPENDING[taskID], id)),
  });
}
