// Plays of the four-player game. With two decks, bombs have four to eight cards, and equal jokers form a pair.

import { PokerParse } from '#client/room/main/poker/PokerParse.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { ACE, BIG_JOKER, LITTLE_JOKER, countFigures } from '../mon/figures.ts';
import { VazMod } from '../mon/VazMod.ts';
import { PairStraight, Single, SingleStraight, Trio, TrioStraight, VazEnum } from '../VazPokerParse/VazFeature.ts';

export const FoursomeEnum = {
  single: VazEnum.single,
  onePair: VazEnum.onePair,
  trio: VazEnum.trio,
  trioWithPair: VazEnum.trioWithPair,
  singleStraight: VazEnum.singleStraight,
  pairStraight: VazEnum.pairStraight,
  trioStraight: VazEnum.trioStraight,
  trioStraightWithPair: VazEnum.trioStraightWithPair,
  bomb: VazEnum.bomb,
  /** All four jokers. */
  jokePair: VazEnum.jokePair,
} as const;

// Same as in the classic game.
export const FoursomeSingle = Single;
export const FoursomeTrio = Trio;
export const FoursomeSingleStraight = SingleStraight;
export const FoursomePairStraight = PairStraight;
export const FoursomeTrioStraight = TrioStraight;

const isOneFigure = (cards: readonly CardCode[]): boolean => countFigures(cards).includes(cards.length);

export class FoursomePair {
  static isPair(cards: readonly CardCode[]): boolean {
    return cards.length === 2 && isOneFigure(cards);
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return VazMod.calcFeatureValue(FoursomeEnum.onePair, 1, PokerParse.getFigure(cards[0]!));
  }
}

export class FoursomeJokerPair {
  static isJokerPair(cards: readonly CardCode[]): boolean {
    const counts = countFigures(cards);
    return cards.length === 4 && counts[LITTLE_JOKER] === 2 && counts[BIG_JOKER] === 2;
  }

  static getFeature(): FeatureValue {
    return VazMod.calcFeatureValue(FoursomeEnum.jokePair, 1, 0);
  }
}

export class FoursomeTrioPair {
  static isTrioPair(cards: readonly CardCode[]): boolean {
    const counts = countFigures(cards);
    return cards.length === 5 && counts.includes(3) && counts.includes(2);
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return VazMod.calcFeatureValue(FoursomeEnum.trioWithPair, 1, countFigures(cards).indexOf(3));
  }
}

export class FoursomeBomb {
  static isBomb(cards: readonly CardCode[]): boolean {
    return cards.length >= 4 && cards.length <= 8 && isOneFigure(cards) && !PokerParse.isJoker(cards[0]!);
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return VazMod.calcFeatureValue(FoursomeEnum.bomb, cards.length, PokerParse.getFigure(cards[0]!));
  }
}

/** A figure with three, five or seven cards holds a trio and wings; one with an even number is wings alone. */
export class FoursomeTrioStraightPair {
  static isTrioStraightPair(cards: readonly CardCode[]): boolean {
    const trios = cards.length / 5;
    if (trios < 2 || !Number.isInteger(trios)) return false;
    const counts = countFigures(cards);
    const run = [...counts.keys()].filter((figure) => counts[figure]! % 2 === 1);
    return (
      run.length === trios && run.every((figure, i) => counts[figure]! >= 3 && figure === run[0]! + i && figure <= ACE)
    );
  }

  /** Ranks by the lowest figure with three or more cards, even if they are wings. */
  static getFeature(cards: readonly CardCode[]): FeatureValue {
    const figure = countFigures(cards).findIndex((count) => count >= 3);
    return VazMod.calcFeatureValue(FoursomeEnum.trioStraightWithPair, cards.length / 5, figure);
  }
}
