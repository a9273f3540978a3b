// All possible plays of a hand, for games with one deck and no wild cards. Suits don't matter, so a hand is its number of
// cards by figure.

import { ACE, BIG_JOKER, LITTLE_JOKER, LOWEST, TWO, type Counts } from './figures.ts';

/**
 * The form of a play, which another play needs to share to beat it: groups of neighbouring figures, with or without wings.
 */
export interface Form {
  /** Cards per group. Four without wings are a bomb, and so are the two jokers. */
  size: number;
  /** Number of groups. */
  length: number;
  /** The figure of the lowest group. */
  figure: number;
  /** Cards per wing: none, one or two. */
  wing: number;
}

export interface Sketch extends Form {
  /** The figure of each wing. */
  wings: readonly number[];
}

const NONE: readonly number[] = [];
/** The least groups in a run, by group size. */
const SHORTEST = [0, 5, 3, 2];

export const isBombing = ({ size, wing }: Form): boolean => size === 4 && wing === 0;

/** Removes the cards of a play from a hand. */
export function takeOut(hand: Counts, { size, length, figure, wing, wings }: Sketch): void {
  if (figure === LITTLE_JOKER && size === 4) hand[LITTLE_JOKER] = hand[BIG_JOKER] = 0;
  else for (let i = 0; i < length; i++) hand[figure + i]! -= size;
  for (const one of wings) hand[one]! -= wing;
}

/**
 * Figures that can be wings, the most expendable first: low ones before high ones, whole groups before parts, twos and
 * jokers last.
 */
function spare(hand: Counts, { size, length, figure }: Form, wing: number): number[] {
  const found: number[] = [];
  // A bomb can only be a wing of another four.
  for (let held = wing; held <= Math.max(3, size); held++) {
    for (let one = LOWEST; one <= BIG_JOKER; one++) {
      const isBody = size > 2 && one >= figure && one < figure + length;
      if (hand[one] !== held || isBody) continue;
      for (let left = held; left >= wing; left -= wing) found.push(one);
    }
  }
  return [...found.filter((one) => one < TWO), ...found.filter((one) => one >= TWO)];
}

/** Adds the play with each possible wing or, if it needs several, with the most expendable ones. */
function addWinged(plays: Sketch[], hand: Counts, body: Sketch, wing: number): void {
  const wings = spare(hand, body, wing);
  const needed = body.size === 4 ? 2 : body.length;
  if (wings.length < needed) return;
  if (needed > 1) plays.push({ ...body, wing, wings: wings.slice(0, needed) });
  else for (const one of new Set(wings)) plays.push({ ...body, wing, wings: [one] });
}

function addBombs(plays: Sketch[], hand: Counts, above: number): void {
  for (let figure = Math.max(LOWEST, above + 1); figure <= TWO; figure++) {
    if (hand[figure] === 4) plays.push({ size: 4, length: 1, figure, wing: 0, wings: NONE });
  }
  if (hand[LITTLE_JOKER] && hand[BIG_JOKER]) {
    plays.push({ size: 4, length: 1, figure: LITTLE_JOKER, wing: 0, wings: NONE });
  }
}

/** Adds groups of one size: alone, or in runs up to the ace. Only a run of trios with pairs may reach the two. */
function addGroups(plays: Sketch[], hand: Counts, size: number, aim: Form | null): void {
  for (let figure = aim ? aim.figure + 1 : LOWEST; figure <= BIG_JOKER; figure++) {
    for (let length = 1; hand[figure + length - 1]! >= size; length++) {
      const isHigh = length > 1 && figure + length - 1 > ACE;
      if (length > 1 && (size === 4 || (isHigh && size < 3))) break;
      if (length > 1 && length < SHORTEST[size]!) continue;
      if (aim && aim.length !== length) continue;
      const body: Sketch = { size, length, figure, wing: 0, wings: NONE };
      if (size < 4 && !aim?.wing && !isHigh) plays.push(body);
      if (size < 3) continue;
      for (let wing = isHigh ? 2 : 1; wing <= 2; wing++) {
        if (!aim || aim.wing === wing) addWinged(plays, hand, body, wing);
      }
    }
  }
}

/** All plays that the hand can lead with or, if `aim` is set, beat it with. */
export function playsOf(hand: Counts, aim: Form | null): Sketch[] {
  const plays: Sketch[] = [];
  if (!aim) for (let size = 1; size <= 4; size++) addGroups(plays, hand, size, null);
  else if (!isBombing(aim)) addGroups(plays, hand, aim.size, aim);
  addBombs(plays, hand, aim && isBombing(aim) ? aim.figure : 0);
  return plays;
}
