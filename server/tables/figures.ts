// Sets of card figures as bits: 1 << 3 is the three. Fast enough for bots to simulate thousands of hands.

import type { CardCode } from '#protocol/cards.ts';

export const LOWEST = 3;
export const ACE = 14;
export const TWO = 15;
export const LITTLE_JOKER = 16;
export const BIG_JOKER = 17;

export const figureOf = (card: CardCode): number => Math.min(BIG_JOKER, Math.trunc(card / 10));

/** Number of cards by figure. */
export type Counts = number[];

export function countsOf(cards: readonly CardCode[]): Counts {
  const counts: Counts = [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0];
  for (const card of cards) counts[figureOf(card)]!++;
  return counts;
}

export function total(counts: Counts): number {
  let cards = 0;
  for (const some of counts) cards += some;
  return cards;
}

/** A set of figures, one bit each. */
export type Figures = number;

export const lowest = (figures: Figures): number => (figures ? 31 - Math.clz32(figures & -figures) : 0);
export const highest = (figures: Figures): number => (figures ? 31 - Math.clz32(figures) : 0);
export const above = (figures: Figures, figure: number): Figures => figures & (-2 << figure);
export const below = (figure: number): Figures => (1 << figure) - 1;

/** The number of figures in the set; its bits are added up in parallel. */
export function count(figures: Figures): number {
  const twos = figures - ((figures >> 1) & 0x55555);
  const fours = (twos & 0x33333) + ((twos >> 2) & 0x33333);
  return ((((fours + (fours >> 4)) & 0xf0f0f) * 0x10101) >> 16) & 0x1f;
}

/** A run of neighbouring figures with `size` cards each. */
export interface Run {
  size: number;
  length: number;
  figure: number;
}

const IN_RUNS: Figures = (2 << ACE) - (1 << LOWEST);
const PLANE = [3, 2] as const;
const PAIRS = [2, 3] as const;
const STRAIGHT = [1, 5] as const;
/** The orders in which runs are taken out. */
const WAYS = [[PLANE, PAIRS], [PLANE, STRAIGHT], [STRAIGHT, PLANE], [PAIRS, STRAIGHT, PLANE], [PLANE]];

/** The longest run, shortened at its ends where a figure belongs to a larger group. */
function longest(figures: Figures, more: Figures, least: number): { figure: number; length: number } | null {
  let length = 0;
  let starts = 0;
  for (let left = figures & IN_RUNS; left; left &= left >> 1) {
    starts = left;
    length++;
  }
  let figure = lowest(starts);
  while (length > least && more & (1 << figure)) {
    figure++;
    length--;
  }
  while (length > least && more & (1 << (figure + length - 1))) length--;
  return length < least ? null : { figure, length };
}

export interface Groups {
  singles: Figures;
  pairs: Figures;
  trios: Figures;
  runs: Run[];
  /** The number of plays needed for all of them. */
  turns: number;
}

/** `held[n]`: figures with at least n cards, up to three, as four are a bomb. */
function take(held: readonly Figures[], way: (typeof WAYS)[number], wilds: number): Groups {
  const left = [...held];
  const runs: Run[] = [];
  let wings = wilds;
  for (const [size, least] of way) {
    for (
      let run = longest(left[size]!, left[size + 1]!, least);
      run;
      run = longest(left[size]!, left[size + 1]!, least)
    ) {
      runs.push({ size, ...run });
      const taken = ((1 << run.length) - 1) << run.figure;
      for (let n = 1; n <= 3; n++) left[n] = (left[n]! & ~taken) | (left[n + size]! & taken);
      if (size === 3) wings += run.length;
    }
  }
  const [, one, two, three] = left as [Figures, Figures, Figures, Figures];
  const large = count(three);
  const small = Math.max(0, count(one & ~three) - large - wings);
  return { singles: one & ~two, pairs: two & ~three, trios: three, runs, turns: runs.length + large + small };
}

/** Sorts cards without bombs into the fewest plays. Each extra wild card saves one. */
export function sortOut(counts: Counts, wilds = 0): Groups {
  const held = [0, 0, 0, 0, 0, 0, 0];
  counts.forEach((some, figure) => {
    for (let n = some; n > 0; n--) held[n]! |= 1 << figure;
  });
  let best = take(held, WAYS[0]!, wilds);
  for (let i = 1; i < WAYS.length; i++) {
    const other = take(held, WAYS[i]!, wilds);
    if (other.turns < best.turns) best = other;
  }
  return best;
}
