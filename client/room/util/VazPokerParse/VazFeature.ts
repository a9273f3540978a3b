// One class for each play of the classic game. It tests whether cards form the play, and values it.

import { PokerParse } from '#client/room/main/poker/PokerParse.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { BIG_JOKER, LITTLE_JOKER, TWO, countFigures, rising, runStart } from '../mon/figures.ts';
import { VazMod } from '../mon/VazMod.ts';

export const VazEnum = {
  single: 1,
  onePair: 2,
  trio: 3,
  trioWithSingle: 4,
  trioWithPair: 5,
  fourWithTwoSingle: 8,
  fourWithTwoPair: 9,
  singleStraight: 21,
  pairStraight: 22,
  trioStraight: 23,
  trioStraightWithSingle: 24,
  trioStraightWithPair: 25,
  bomb: 41,
  jokePair: 51,
} as const;

/** Figure of the first card, for plays whose cards all share it. */
const firstFigure = (cards: readonly CardCode[]): number => PokerParse.getFigure(cards[0]!);

const isOneFigure = (cards: readonly CardCode[]): boolean =>
  cards.every((card) => PokerParse.getFigure(card) === firstFigure(cards));

const jokers = (counts: readonly number[]): number => counts[LITTLE_JOKER]! + counts[BIG_JOKER]!;

export class Single {
  static isSingle(cards: readonly CardCode[]): boolean {
    return cards.length === 1;
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return VazMod.calcFeatureValue(VazEnum.single, 1, firstFigure(cards));
  }
}

export class Pair {
  static isPair(cards: readonly CardCode[]): boolean {
    return cards.length === 2 && firstFigure(cards) <= TWO && isOneFigure(cards);
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return VazMod.calcFeatureValue(VazEnum.onePair, 1, firstFigure(cards));
  }
}

export class JokerPair {
  static isJokerPair(cards: readonly CardCode[]): boolean {
    return cards.length === 2 && cards.some(PokerParse.isLittleJoker) && cards.some(PokerParse.isBigJoker);
  }

  static getFeature(): FeatureValue {
    return VazMod.calcFeatureValue(VazEnum.jokePair, 1, 0);
  }
}

export class Trio {
  static isTrio(cards: readonly CardCode[]): boolean {
    return cards.length === 3 && isOneFigure(cards);
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return VazMod.calcFeatureValue(VazEnum.trio, 1, firstFigure(cards));
  }
}

export class TrioSingle {
  static isTrioSingle(cards: readonly CardCode[]): boolean {
    if (cards.length !== 4) return false;
    const counts = countFigures(cards);
    return counts.includes(3) && jokers(counts) <= 1;
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return VazMod.calcFeatureValue(VazEnum.trioWithSingle, 1, countFigures(cards).indexOf(3));
  }
}

export class TrioPair {
  static isTrioPair(cards: readonly CardCode[]): boolean {
    if (cards.length !== 5) return false;
    const counts = countFigures(cards);
    return counts.includes(3) && counts.includes(2) && jokers(counts) <= 2;
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return VazMod.calcFeatureValue(VazEnum.trioWithPair, 1, countFigures(cards).indexOf(3));
  }
}

export class Bomb {
  static isBomb(cards: readonly CardCode[]): boolean {
    return cards.length === 4 && isOneFigure(cards);
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return VazMod.calcFeatureValue(VazEnum.bomb, 1, firstFigure(cards));
  }
}

/** Four of a figure with any two other cards. */
export class FourTwoSingle {
  static isFourTwoSingle(cards: readonly CardCode[]): boolean {
    if (cards.length !== 6) return false;
    const counts = countFigures(cards);
    return counts.includes(4) && jokers(counts) <= 3;
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return VazMod.calcFeatureValue(VazEnum.fourWithTwoSingle, 1, countFigures(cards).indexOf(4));
  }
}

/** Four of a figure with a pair; worth the same as with two singles. @outside */
export class FourOnePair {
  static isFourOnePair(cards: readonly CardCode[]): boolean {
    return FourTwoSingle.isFourTwoSingle(cards) && countFigures(cards).includes(2);
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return FourTwoSingle.getFeature(cards);
  }
}

/** Two bombs count as well, with the value of the higher one. */
export class FourTwoPair {
  static isFourTwoPair(cards: readonly CardCode[]): boolean {
    if (cards.length !== 8) return false;
    const counts = countFigures(cards);
    return counts.includes(4) && counts.every((count) => count % 2 === 0) && jokers(counts) <= 3;
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return VazMod.calcFeatureValue(VazEnum.fourWithTwoPair, 1, countFigures(cards).lastIndexOf(4));
  }
}

export class SingleStraight {
  static isSingleStraight(cards: readonly CardCode[]): boolean {
    return cards.length >= 5 && runStart(cards, 1) > 0;
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return VazMod.calcFeatureValue(VazEnum.singleStraight, cards.length, runStart(cards, 1));
  }
}

export class PairStraight {
  static isPairStraight(cards: readonly CardCode[]): boolean {
    return cards.length >= 6 && cards.length % 2 === 0 && runStart(cards, 2) > 0;
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return VazMod.calcFeatureValue(VazEnum.pairStraight, cards.length / 2, runStart(cards, 2));
  }
}

export class TrioStraight {
  static isTrioStraight(cards: readonly CardCode[]): boolean {
    return cards.length >= 6 && cards.length % 3 === 0 && runStart(cards, 3) > 0;
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    return VazMod.calcFeatureValue(VazEnum.trioStraight, cards.length / 3, runStart(cards, 3));
  }
}

/** Figures with three or more cards, lowest first. */
const trioFigures = (counts: readonly number[]): number[] =>
  [...counts.keys()].filter((figure) => counts[figure]! >= 3);

/**
 * Figure that ranks a plane. Wings of three or four cards of a neighbouring figure count as part of the run: 444 555 with
 * 3333 ranks at 3.
 */
function planeFigure(cards: readonly CardCode[], trios: number): number {
  const figures = trioFigures(countFigures(cards)).reverse();
  let figure = 0;
  let steps = 0;
  for (let i = 1; i < figures.length && steps < trios; i++) {
    if (figures[i - 1] !== figures[i]! + 1) continue;
    figure = figures[i]!;
    steps++;
  }
  return figure;
}

/** The run may reach the two here, and a wing of four cards is two pairs. */
export class TrioStraightPair {
  /** Sorts the list. */
  static isTrioStraightPair(cards: CardCode[]): boolean {
    if (cards.length < 10 || cards.length % 5 !== 0) return false;
    const counts = countFigures(cards.sort(rising));
    const trios = cards.length / 5;
    const pairs = (start: number): number =>
      counts.reduce(
        (sum, count, figure) => sum + Math.trunc((count - (figure >= start && figure < start + trios ? 3 : 0)) / 2),
        0,
      );
    const isRun = (start: number): boolean =>
      start + trios - 1 <= TWO && counts.slice(start, start + trios).every((count) => count >= 3);
    return trioFigures(counts).some((start) => isRun(start) && pairs(start) === trios);
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    const trios = cards.length / 5;
    return VazMod.calcFeatureValue(VazEnum.trioStraightWithPair, trios, planeFigure(cards, trios));
  }
}

/** A plane with single cards as wings. Any cards can be wings. */
export class TrioStraightSingle {
  static isTrioStraightSingle(cards: readonly CardCode[]): boolean {
    if (cards.length < 8 || cards.length % 4 !== 0) return false;
    const trios = cards.length / 4;
    let run = trioFigures(countFigures(cards));
    // One trio more than needed is a wing: the last one when the others form a run, otherwise the first.
    if (run.length > trios) run = run[trios - 1]! - run[0]! === trios - 1 ? run.slice(0, -1) : run.slice(1);
    return run.length === trios && run.at(-1)! < TWO && run.at(-1)! - run[0]! === trios - 1;
  }

  static getFeature(cards: readonly CardCode[]): FeatureValue {
    const trios = cards.length / 4;
    return VazMod.calcFeatureValue(VazEnum.trioStraightWithSingle, trios, planeFigure(cards, trios));
  }
}
