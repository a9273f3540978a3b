import { PokerParse } from '#client/room/main/poker/PokerParse.ts';
import type { CardCode } from '#protocol/cards.ts';
import { BIG_JOKER, LITTLE_JOKER, countFigures, groupByFigure, rising } from '../mon/figures.ts';

export interface WildKind {
  /** The wild figure; 0 or less when the game has none. */
  readonly num: number;
  /** Number of cards with this figure. */
  readonly count: number;
}

class WildSide {
  constructor(
    readonly sky: WildKind,
    readonly floor: WildKind,
  ) {}

  get sumCount(): number {
    return this.sky.count + this.floor.count;
  }

  /** The wild figures that the cards contain, ascending. */
  get figFlitter(): number[] {
    const present = [this.sky, this.floor].filter(({ count }) => count > 0);
    return present.map(({ num }) => num).sort(rising);
  }
}

/** All cards of one figure. */
interface FigureGroup {
  figV: number;
  count: number;
  cardV: CardCode[];
  isWild: boolean;
  wildType: '' | 'sky' | 'floor';
}

/** A set of cards for the recognisers of the wild games, with wild and natural cards apart. */
export class FeatureCard {
  /** Number of natural cards, by figure. */
  readonly natural: readonly number[];
  /** The distinct natural figures, ascending. */
  readonly noWildFig: readonly number[];
  readonly wild: WildSide;
  readonly wildCount: number;

  constructor(
    readonly cards: readonly CardCode[],
    sky = -1,
    floor = -1,
  ) {
    const counts = countFigures(cards);
    const take = (num: number): WildKind => {
      const count = counts[num] ?? 0;
      if (count > 0) counts[num] = 0;
      return { num, count };
    };
    // The sky figure comes first. When both figures are equal, all their cards are sky cards.
    this.wild = new WildSide(take(sky), take(floor));
    this.wildCount = this.wild.sumCount;
    this.natural = counts;
    const figures: number[] = [];
    for (let figure = 0; figure < counts.length; figure++) if (counts[figure]! > 0) figures.push(figure);
    this.noWildFig = figures;
  }

  getJokerNumber(): number {
    return this.natural[LITTLE_JOKER]! + this.natural[BIG_JOKER]!;
  }

  /** The figure of a group that has only wild cards. */
  getBigWild(): number {
    const { sky, floor } = this.wild;
    if (sky.count === 0) return floor.num;
    return floor.count === 0 ? sky.num : Math.max(sky.num, floor.num);
  }

  /** The larger wild figure of the game when there are n wild cards, otherwise 0. @outside */
  getMoreBigWild(n: number): number {
    return this.wildCount >= n ? Math.max(this.wild.sky.num, this.wild.floor.num, 0) : 0;
  }

  /** The first kind with n cards, otherwise 0. @outside */
  getMoreBigWildSameCat(n: number): number {
    const { sky, floor } = this.wild;
    return [sky, floor].find((kind) => kind.count >= n)?.num ?? 0;
  }

  /** Whether the wild cards are of one kind at most. */
  isSingleWild(): boolean {
    return this.wild.sky.count === 0 || this.wild.floor.count === 0;
  }

  /** Whether the game has one wild figure at most. */
  isNormalWild(): boolean {
    return this.wild.sky.num <= 0 || this.wild.floor.num <= 0;
  }

  // ---- the same data in forms that the recognisers don't use

  get values(): number[] {
    return this.cards.map((card) => PokerParse.getFigure(card));
  }

  /** The figure of each natural card, ascending. @outside */
  get noWildCards(): number[] {
    return this.natural.flatMap((count, figure) => Array<number>(count).fill(figure));
  }

  get cache(): Map<number, FigureGroup> {
    const { sky, floor } = this.wild;
    const groups = groupByFigure(this.cards).map((cardV): [number, FigureGroup] => {
      const figV = PokerParse.getFigure(cardV[0]!);
      const wildType = figV === sky.num ? 'sky' : figV === floor.num ? 'floor' : '';
      return [figV, { figV, count: cardV.length, cardV, isWild: wildType !== '', wildType }];
    });
    return new Map(groups);
  }
}
