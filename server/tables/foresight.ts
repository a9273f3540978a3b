// Simulation for bots: to compare plays, the hand is played to its end many times. The cards that this seat can't see are
// dealt at random each time.

import { GamePattern, type FeatureValue } from '#protocol/cards.ts';
import { seeded } from '../random.ts';
import { countsOf, type Counts } from './figures.ts';
import type { Seat } from './hand.ts';
import { NOBODY } from './multiple.ts';
import { partsOf, type Parts } from './parts.ts';
import { BOMB, Thought, priceOf, type Aim, type Position } from './thought.ts';
import type { SeatView } from './view.ts';
import { Kind, figureIn, isBomb, kindOf } from './worth.ts';

const WINGS: Partial<Record<number, number>> = {
  [Kind.trioWithSingle]: 1,
  [Kind.fourWithSingles]: 1,
  [Kind.fourWithPairs]: 2,
  [Kind.trioWithPair]: 2,
  [Kind.planeWithSingles]: 1,
  [Kind.planeWithPairs]: 2,
};

export function aimOf(seat: Seat, tzz: FeatureValue): Aim {
  const kind = kindOf(tzz);
  const figure = figureIn(tzz);
  const isRun = kind >= Kind.straight && kind < Kind.bomb;
  const length = isRun ? Math.trunc((tzz % 1_000_000) / 10_000) : 1;
  const group = kind <= Kind.trioWithPair ? Math.min(3, kind) : BOMB;
  const size = isRun ? Math.min(3, kind - Kind.straight + 1) : group;
  return { seat, size, length, figure, wing: WINGS[kind] ?? 0, bomb: isBomb(tzz) ? tzz : 0 };
}

/** A play to compare. */
export interface Option {
  /** 0 for a pass. */
  tzz: FeatureValue;
  /** The cards left in the hand. */
  rest: readonly number[];
  /** Its value before the simulation. */
  merit: number;
}

/** Deals the unseen cards at random. The landlord keeps the known bottom cards. */
function dealOthers({ seat, counts, landlord, unseen, bottom }: SeatView, chance: () => number): Counts[] {
  const pool = [...unseen];
  for (let last = pool.length - 1; last > 0; last--) {
    const other = Math.floor(chance() * (last + 1));
    [pool[last], pool[other]] = [pool[other]!, pool[last]!];
  }
  return counts.map((held, other) => {
    const hand = countsOf([]);
    if (other === seat) return hand;
    let left = held;
    if (other === landlord) {
      for (const figure of bottom) hand[figure]!++;
      left -= bottom.length;
    }
    for (; left > 0; left--) hand[pool.pop()!]!++;
    return hand;
  });
}

interface Candidate extends Position {
  index: number;
  own: Parts;
  merit: number;
  sum: number;
}

function candidateOf({ seat, pattern, wild, landlord, toBeat, counts, played }: SeatView) {
  const turn = (seat + 1) % counts.length;
  return ({ tzz, rest, merit }: Option, index: number): Candidate => {
    const aim = tzz ? aimOf(seat, tzz) : toBeat && aimOf(toBeat.seat, toBeat.tzz);
    const isPaid = tzz > 0 && toBeat !== null && landlord === NOBODY;
    return {
      index,
      own: partsOf(countsOf(rest), pattern, wild),
      aim,
      turn,
      played: tzz ? played.map((times, other) => (other === seat ? times + 1 : times)) : played,
      merit: merit + (isPaid ? priceOf(aim!) : 0),
      sum: 0,
    };
  };
}

/** Relative to the bot's insight: the number of simulations, and after how many of them the plays are compared. */
const MAX_RUNS_PER_INSIGHT = 3;
const BATCH_PER_INSIGHT = 0.25;
/**
 * How far behind a play can be after one simulation to stay in the comparison. The margin shrinks with the square root of
 * their number.
 */
const MARGIN = 1.5;
/** The same for the blood game, where more can be won and lost. */
const BLOOD_MARGIN = 6;

/** Returns the index of the best option. Options that fall behind are dropped early. */
export function foresee(view: SeatView, options: readonly Option[], insight: number): number {
  const { seat, pattern, wild, landlord, toBeat, counts } = view;
  const chance = seeded(view.unseen.length * 1_000 + (toBeat?.tzz ?? 0) + view.cards[0]!);
  const thought = new Thought(counts.length, landlord, pattern === GamePattern.FOUR);
  const margin = landlord === NOBODY ? BLOOD_MARGIN : MARGIN;
  const batch = Math.ceil(insight * BATCH_PER_INSIGHT);
  let left = options.map(candidateOf(view));
  for (let times = batch; left.length > 1 && times <= insight * MAX_RUNS_PER_INSIGHT; times += batch) {
    for (let time = 0; time < batch; time++) {
      const hands = dealOthers(view, chance).map((hand) => partsOf(hand, pattern, wild));
      for (const one of left) {
        hands[seat] = one.own;
        one.sum += thought.finish(seat, hands, one);
      }
    }
    const worth = ({ sum, merit }: Candidate): number => sum / times + merit;
    left.sort((a, b) => worth(b) - worth(a));
    const least = worth(left[0]!) - margin / Math.sqrt(times);
    left = left.filter((one) => worth(one) >= least);
  }
  return left[0]!.index;
}

/** Not possible once a player is out: the remaining two play by simple rules. */
export const canForesee = ({ counts }: SeatView): boolean => !counts.includes(0);
