// All plays of a hand in the games with one deck and no wild cards. Suits don't matter: a hand is its counts.

import { ACE, BIG_JOKER, LITTLE_JOKER, LOWEST, TWO, type Counts } from './figures.ts';

/** What another play must have in common to beat it: groups of neighbouring figures, and whether something goes along. */
export interface Form {
  /** Cards in each group. Four without wings are a bomb, and so are the two jokers. */
  size: number;
  /** How many groups. */
  length: number;
  /** Of the lowest group. */
  figure: number;
  /** Cards in each wing: none, one or two. */
  wing: number;
}

export interface Sketch extends Form {
  /** The figure of each wing. */
  wings: readonly number[];
}

const NONE: readonly number[] = [];
/** The shortest run of singles, pairs and trios. */
const SHORTEST = [0, 5, 3, 2];

export const isBombing = ({ size, wing }: Form): boolean => size === 4 && wing === 0;

/** Takes the cards of a play out of a hand. */
export function takeOut(hand: Counts, { size, length, figure, wing, wings }: Sketch): void {
  if (figure === LITTLE_JOKER && size === 4) hand[LITTLE_JOKER] = hand[BIG_JOKER] = 0;
  else for (let i = 0; i < length; i++) hand[figure + i]! -= size;
  for (const one of wings) hand[one]! -= wing;
}

/** Figures that can go as wings, what is missed least first: twos and jokers last, whole groups before parts, low before high. */
function spare(hand: Counts, { size, length, figure }: Form, wing: number): number[] {
  const found: number[] = [];
  // Only with four others does a bomb go along.
  for (let held = wing; held <= Math.max(3, size); held++) {
    for (let one = LOWEST; one <= BIG_JOKER; one++) {
      const isBody = size > 2 && one >= figure && one < figure + length;
      if (hand[one] !== held || isBody) continue;
      for (let left = held; left >= wing; left -= wing) found.push(one);
    }
  }
  return [...found.filter((one) => one < TWO), ...found.filter((one) => one >= TWO)];
}

/** With one wing there is a choice; several are the ones that are missed least. */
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

/** Groups of one size: alone or, up to the ace, in runs. Only a run of trios with pairs may reach the two. */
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

/** What the hand can lead, or beat the aim with. */
export function playsOf(hand: Counts, aim: Form | null): Sketch[] {
  const plays: Sketch[] = [];
  if (!aim) for (let size = 1; size <= 4; size++) addGroups(plays, hand, size, null);
  else if (!isBombing(aim)) addGroups(plays, hand, aim.size, aim);
  addBombs(plays, hand, aim && isBombing(aim) ? aim.figure : 0);
  return plays;
}
