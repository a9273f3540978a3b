import type { CardCode } from '#client/protocol/cards.ts';
import { BIG_JOKER, LITTLE_JOKER, countFigures } from '../mon/figures.ts';

export interface WildKind {
  /** The wild figure; 0 or less where the game has none. */
  readonly num: number;
  /** How many of the cards have it. */
  readonly count: number;
}

/** One set of cards, parsed for the recognisers of the wild games: wild cards apart from the natural ones. */
export class FeatureCard {
  /** Natural cards by figure. */
  readonly natural: readonly number[];
  /** The distinct natural figures, ascending. */
  readonly noWildFig: readonly number[];
  readonly wild: { readonly sky: WildKind; readonly floor: WildKind };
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
    // The sky figure first: when both are equal, all its cards are sky cards.
    this.wild = { sky: take(sky), floor: take(floor) };
    this.wildCount = this.wild.sky.count + this.wild.floor.count;
    this.natural = counts;
    const figures: number[] = [];
    for (let figure = 0; figure < counts.length; figure++) if (counts[figure]! > 0) figures.push(figure);
    this.noWildFig = figures;
  }

  getJokerNumber(): number {
    return this.natural[LITTLE_JOKER]! + this.natural[BIG_JOKER]!;
  }

  /** The figure that a group of wild cards alone takes. */
  getBigWild(): number {
    const { sky, floor } = this.wild;
    if (sky.count === 0) return floor.num;
    return floor.count === 0 ? sky.num : Math.max(sky.num, floor.num);
  }

  /** The larger wild figure of the game when n wild cards are there, else 0. */
  getMoreBigWild(n: number): number {
    return this.wildCount >= n ? Math.max(this.wild.sky.num, this.wild.floor.num, 0) : 0;
  }

  /** The first kind with n cards, else 0. */
  getMoreBigWildSameCat(n: number): number {
    const { sky, floor } = this.wild;
    return [sky, floor].find((kind) => kind.count >= n)?.num ?? 0;
  }

  /** The wild cards are of one kind at most. */
  isSingleWild(): boolean {
    return this.wild.sky.count === 0 || this.wild.floor.count === 0;
  }

  /** The game has one wild figure at most. */
  isNormalWild(): boolean {
    return this.wild.sky.num <= 0 || this.wild.floor.num <= 0;
  }
}
