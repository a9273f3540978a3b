// How good a hand is: how many plays it takes to get rid of it, and how often it takes the lead.
import type { CardCode } from '../../client/protocol/cards.ts';

export const TWO = 15;
export const ACE = 14;
export const LOWEST = 3;

export interface Shape {
  /** Plays that it takes, roughly. */
  turns: number;
  bombs: number;
  /** Cards that win a trick: jokers, twos, some aces. */
  control: number;
}

export const figureOf = (card: CardCode): number => Math.min(17, Math.trunc(card / 10));

/** How many cards of each figure. */
export type Counts = number[];

/** Takes out the longest run of figures that are there so often. */
export function takeRun(counts: Counts, times: number, least: number): { figure: number; length: number } | null {
  let [from, length] = [0, 0];
  for (let figure = LOWEST, run = 0; figure <= ACE; figure++) {
    run = counts[figure]! >= times ? run + 1 : 0;
    if (run > length) [from, length] = [figure - run + 1, run];
  }
  // A run does not break up what is worth more at its ends.
  while (length > least && counts[from]! > times) [from, length] = [from + 1, length - 1];
  while (length > least && counts[from + length - 1]! > times) length--;
  if (length < least) return null;
  for (let figure = from; figure < from + length; figure++) counts[figure]! -= times;
  return { figure: from, length };
}

/** Counts the plays when runs of these kinds are taken out first. */
function turnsWith(cards: Counts, runs: Runs, wild: number): number {
  const counts = [...cards];
  let turns = 0;
  let wings = 0;
  for (const [times, least] of runs) {
    for (let run = takeRun(counts, times, least); run; run = takeRun(counts, times, least)) {
      turns++;
      if (times === 3) wings += run.length;
    }
  }
  let small = 0;
  for (const count of counts) {
    if (count >= 3) {
      turns++;
      wings++;
      if (count > 3) small++;
    } else if (count > 0) small++;
  }
  return turns + Math.max(0, small - wings - wild);
}

type Runs = readonly (readonly [times: number, least: number])[];

const PLANE = [3, 2] as const;
const PAIRS = [2, 3] as const;
const STRAIGHT = [1, 5] as const;
const WITHOUT_STRAIGHTS: readonly Runs[] = [[PLANE], [PLANE, PAIRS]];
const WAYS: readonly Runs[] = [...WITHOUT_STRAIGHTS, [PLANE, STRAIGHT], [STRAIGHT, PLANE], [PAIRS, STRAIGHT, PLANE]];

function hasStraight(counts: Counts): boolean {
  let run = 0;
  for (let figure = LOWEST; figure <= ACE && run < STRAIGHT[1]; figure++) run = counts[figure]! > 0 ? run + 1 : 0;
  return run >= STRAIGHT[1];
}

/** The runs to take out first, for the fewest plays. */
export function bestWay(counts: Counts, wild: number): Runs {
  let fewest = Infinity;
  let best = WAYS[0]!;
  for (const way of hasStraight(counts) ? WAYS : WITHOUT_STRAIGHTS) {
    const turns = turnsWith(counts, way, wild);
    if (turns < fewest) [fewest, best] = [turns, way];
  }
  return best;
}

export function countsOf(cards: readonly CardCode[]): Counts {
  const counts: Counts = [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0];
  for (const card of cards) counts[figureOf(card)]!++;
  return counts;
}

export function shapeOf(cards: readonly CardCode[], wild: readonly number[] = []): Shape {
  const counts: Counts = [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0];
  let wilds = 0;
  for (const card of cards) {
    const figure = figureOf(card);
    if (wild.includes(figure)) wilds++;
    else counts[figure]!++;
  }
  let bombs = 0;
  const jokers = counts[16]! + counts[17]!;
  let control = counts[TWO]! * 0.6 + counts[16]! * 0.8 + counts[17]! + counts[ACE]! * 0.25 + wilds * 0.6;
  if (jokers > 1) {
    bombs += Math.floor(jokers / 2);
    control -= counts[16]! * 0.8 + counts[17]!;
    counts[16] = counts[17] = 0;
  }
  for (let figure = LOWEST; figure <= TWO; figure++) {
    if (counts[figure]! < 4) continue;
    bombs++;
    if (figure === TWO) control -= counts[figure]! * 0.6;
    counts[figure] = 0;
  }
  const left = counts.some((count) => count > 0) ? 0 : Math.ceil(wilds / 4);
  const turns = turnsWith(counts, bestWay(counts, wilds), wilds);
  return { turns: turns + bombs + left, bombs, control };
}
