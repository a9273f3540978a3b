// A hand sorted into plays. Suits don't matter.

import { GamePattern } from '#protocol/cards.ts';
import { BIG_JOKER, LITTLE_JOKER, LOWEST, TWO, sortOut, type Counts, type Groups } from './figures.ts';

export interface Bomb {
  /** The higher value wins. */
  value: number;
  cards: number;
}

export interface Parts extends Omit<Groups, 'turns'> {
  /** Weakest first. */
  bombs: readonly Bomb[];
  cards: number;
}

const bombValue = (type: number, size: number, figure: number): number =>
  type * 1_000_000 + size * 10_000 + figure * 10;

/** Takes out jokers that form a bomb together. */
function takeJokers(counts: Counts, pattern: number): Bomb[] {
  const cards = counts[LITTLE_JOKER]! + counts[BIG_JOKER]!;
  if (cards < (pattern === GamePattern.FOUR ? 4 : 2)) return [];
  counts[LITTLE_JOKER] = counts[BIG_JOKER] = 0;
  const type = pattern === GamePattern.CONTINUE_BOMB ? 11 + 20 * cards : 51;
  return [{ value: bombValue(type, 1, 0), cards }];
}

/** Adds wild cards to the largest groups. */
function spread(wilds: number, counts: Counts): void {
  for (let left = wilds; left > 0; left--) {
    let best = TWO;
    for (let figure = TWO; figure >= LOWEST; figure--) {
      if (counts[figure]! < 4 && (counts[figure]! > counts[best]! || counts[best]! >= 4)) best = figure;
    }
    counts[best]!++;
  }
}

export function partsOf(hand: Counts, pattern: number, wild: readonly number[]): Parts {
  const counts = [...hand];
  let cards = 0;
  for (const some of counts) cards += some;
  let wilds = 0;
  for (const figure of wild) {
    wilds += counts[figure]!;
    if (figure > 0) counts[figure] = 0;
  }
  if (wilds > 0) spread(wilds, counts);
  const jokers = takeJokers(counts, pattern);
  const bombs: Bomb[] = [];
  for (let figure = LOWEST; figure <= TWO; figure++) {
    const some = counts[figure]!;
    if (some < 4) continue;
    bombs.push({ value: bombValue(41, pattern === GamePattern.FOUR ? some : 1, figure), cards: some });
    counts[figure] = 0;
  }
  bombs.sort((a, b) => a.value - b.value);
  bombs.push(...jokers);
  const { singles, pairs, trios, runs } = sortOut(counts);
  return { singles, pairs, trios, runs, bombs, cards };
}
