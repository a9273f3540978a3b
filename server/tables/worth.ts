// The multipliers of plays and bottom cards.

import type { CardCode, FeatureValue } from '#protocol/cards.ts';

/** Kinds of plays: the first digits of a feature value. */
export const Kind = {
  single: 1,
  pair: 2,
  trio: 3,
  trioWithSingle: 4,
  trioWithPair: 5,
  fourWithSingles: 8,
  fourWithPairs: 9,
  straight: 21,
  pairStraight: 22,
  plane: 23,
  planeWithSingles: 24,
  planeWithPairs: 25,
  bomb: 41,
  jokers: 51,
} as const;

export const kindOf = (tzz: FeatureValue): number => Math.trunc(tzz / 1_000_000);
/** The figure that decides a play: that of its group, or of the lowest card of its run. */
export const figureIn = (tzz: FeatureValue): number => Math.trunc((tzz % 10_000) / 10);
export const isBomb = (tzz: FeatureValue): boolean => kindOf(tzz) >= Kind.bomb;

/** 2 for a bomb or two jokers. Linked bombs double it with each step of 20 in the number of their kind. */
export const bombFactor = (tzz: FeatureValue): number =>
  isBomb(tzz) ? 2 ** (1 + Math.floor((kindOf(tzz) - Kind.bomb) / 20)) : 1;

export interface BottomWorth {
  /** The kind's number in messages; 0 for nothing special. */
  kind: number;
  factor: number;
}

const figureOf = (card: CardCode): number => Math.min(17, Math.trunc(card / 10));

/** The multiplier of three bottom cards, by their best kind. Eight bottom cards have none. */
export function bottomWorth(cards: readonly CardCode[]): BottomWorth {
  if (cards.length !== 3) return { kind: 0, factor: 1 };
  const figures = cards.map(figureOf).sort((a, b) => a - b);
  const jokers = figures.filter((figure) => figure >= 16).length;
  const distinct = new Set(figures.filter((figure) => figure < 16)).size;
  const isFlush = jokers === 0 && new Set(cards.map((card) => card % 10)).size === 1;
  const isStraight = distinct === 3 && figures[2]! - figures[0]! === 2 && figures[2]! <= 14;
  const kinds: [kind: number, factor: number, holds: boolean][] = [
    [10, 5, jokers === 3],
    [1, 4, jokers === 2],
    [2, 4, jokers === 1 && distinct === 1],
    [3, 4, isFlush && isStraight],
    [4, 4, jokers === 0 && distinct === 1],
    [5, 2, figures[2] === 17],
    [7, 2, figures[2] === 16],
    [8, 3, isFlush],
    [9, 3, isStraight],
    [6, 2, distinct === 2],
  ];
  const [kind, factor] = kinds.find(([, , holds]) => holds) ?? [0, 1];
  return { kind, factor };
}
