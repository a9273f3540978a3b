// A hand of cards taken apart into plays, as a player sorts it. Suits don't matter: a hand is the number of cards of each
// figure.
import { GamePattern } from '../../client/protocol/cards.ts';
import { LOWEST, TWO, bestWay, takeRun, type Counts } from './shape.ts';

export const LITTLE_JOKER = 16;
export const BIG_JOKER = 17;

/** Neighbouring figures with so many cards each. */
export interface Run {
  size: number;
  length: number;
  figure: number;
}

export interface Bomb {
  /** As a play: the higher one beats. */
  value: number;
  cards: number;
}

export interface Parts {
  /** How many groups of one, two and three cards there are of each figure. */
  groups: [none: Counts, singles: Counts, pairs: Counts, trios: Counts];
  runs: Run[];
  /** The weakest first. */
  bombs: Bomb[];
  cards: number;
}

const NOTHING: Counts = Array.from({ length: BIG_JOKER + 1 }, () => 0);
export const noCards = (): Counts => [...NOTHING];

const bombValue = (type: number, count: number, figure: number): number =>
  type * 1_000_000 + count * 10_000 + figure * 10;

/** Takes the jokers out that are a bomb together. */
function takeJokers(counts: Counts, pattern: number): Bomb[] {
  const cards = counts[LITTLE_JOKER]! + counts[BIG_JOKER]!;
  if (cards < (pattern === GamePattern.fourPlayers ? 4 : 2)) return [];
  counts[LITTLE_JOKER] = counts[BIG_JOKER] = 0;
  const type = pattern === GamePattern.continuousBomb ? 11 + 20 * cards : 51;
  return [{ value: bombValue(type, 1, 0), cards }];
}

/** Wild cards join the largest groups. */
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
  for (const count of counts) cards += count;
  let wilds = 0;
  for (const figure of wild) {
    wilds += counts[figure]!;
    if (figure > 0) counts[figure] = 0;
  }
  if (wilds > 0) spread(wilds, counts);
  const jokers = takeJokers(counts, pattern);
  const bombs: Bomb[] = [];
  for (let figure = LOWEST; figure <= TWO; figure++) {
    const count = counts[figure]!;
    if (count < 4) continue;
    bombs.push({ value: bombValue(41, pattern === GamePattern.fourPlayers ? count : 1, figure), cards: count });
    counts[figure] = 0;
  }
  bombs.sort((a, b) => a.value - b.value);
  bombs.push(...jokers);
  const runs: Run[] = [];
  for (const [size, least] of bestWay(counts, 0)) {
    for (let run = takeRun(counts, size, least); run; run = takeRun(counts, size, least)) runs.push({ size, ...run });
  }
  const groups: Parts['groups'] = [NOTHING, noCards(), noCards(), noCards()];
  for (let figure = LOWEST; figure <= BIG_JOKER; figure++) if (counts[figure]! > 0) groups[counts[figure]!]![figure]!++;
  return { groups, runs, bombs, cards };
}
