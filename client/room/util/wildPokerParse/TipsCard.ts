import type { CardCode, FeatureValue } from '#client/protocol/cards.ts';
import { PokerParse } from '#client/room/main/poker/PokerParse.ts';
import { TWO, rising } from '../mon/figures.ts';
import { VazMod } from '../mon/VazMod.ts';
import type { HintEntry } from '../rules.ts';
import { VazEnum } from '../VazPokerParse/VazFeature.ts';
import { FeatureOperate } from './FeatureOperate.ts';

export const byValue = (a: HintEntry, b: HintEntry): number => a[1] - b[1];

export const typeOf = ([, tzz]: HintEntry): number => VazMod.resolveFeatureValue(tzz).a;

/** The cards of one hint request, grouped for the finders of the wild games. */
export class TipsCard {
  /** The cards by figure, in the order in which the figures first appear. */
  readonly cache = new Map<number, CardCode[]>();
  /** The wild cards, ascending: the lowest are spent first. */
  readonly wild: CardCode[] = [];
  /** The distinct natural figures, ascending. */
  readonly natural: number[];

  constructor(
    readonly cards: readonly CardCode[],
    readonly wildFigures: readonly number[],
  ) {
    for (const card of cards) {
      const figure = PokerParse.getFigure(card);
      const group = this.cache.get(figure);
      if (group) group.push(card);
      else this.cache.set(figure, [card]);
      if (wildFigures.includes(figure)) this.wild.push(card);
    }
    this.wild.sort(rising);
    this.natural = [...this.cache.keys()].filter((figure) => !this.isWild(figure)).sort(rising);
  }

  isWild(figure: number): boolean {
    return this.wildFigures.includes(figure);
  }

  /** The game with a sky and a floor wild figure. */
  hasTwoWilds(): boolean {
    return this.wildFigures.length === 2 && this.wildFigures.every((figure) => figure > 0);
  }

  isWildCard(card: CardCode): boolean {
    return this.isWild(PokerParse.getFigure(card));
  }

  /** The cards that are not among the taken ones. */
  getScreenCards(taken: readonly CardCode[]): CardCode[] {
    return this.cards.filter((card) => !taken.includes(card));
  }

  /**
   * Groups of one natural figure: whole groups, or parts of larger ones with the split flag; never from a four unless
   * four are wanted. The all-singles flag lets every figure give a single.
   */
  getSameCardsThree(last: FeatureValue, size: number, split = false, allSingles = false): HintEntry[] {
    const groups = [...this.cache].filter(([figure, { length }]) => {
      if (length < size || (length > size && !split)) return false;
      return allSingles || (!this.isWild(figure) && (size === 4 || length !== 4));
    });
    return this.keep(
      groups.map(([, cards]) => cards.slice(0, size)),
      size,
      last,
    );
  }

  /** Natural groups that wild cards complete. */
  getCombinationWithWildNew(last: FeatureValue, size: number): HintEntry[] {
    const groups = this.natural
      .filter((figure) => figure <= TWO)
      .map((figure) => this.cache.get(figure)!)
      .filter(({ length }) => length < size && length + this.wild.length >= size);
    return this.keep(
      groups.map((cards) => [...cards, ...this.wild.slice(0, size - cards.length)]),
      size,
      last,
    );
  }

  /** Groups of wild cards alone. With both kinds in the hand each mixes them. */
  getCombinationOnlyWildNew(last: FeatureValue, size: number): HintEntry[] {
    if (this.wild.length < size) return [];
    const [sky, floor] = this.wildFigures.map((figure) => this.cache.get(figure)?.length ?? 0);
    const split = Math.max(sky ?? 0, floor ?? 0);
    const [head, tail] = [this.wild.slice(0, split), this.wild.slice(split)];
    if (tail.length === 0) return this.keep([head.slice(0, size)], size, last);
    const mixed: CardCode[][] = [];
    for (let first = 1; first <= split && first < size; first++) {
      if (tail.length >= size - first) mixed.push([...head.slice(0, first), ...tail.slice(0, size - first)]);
    }
    return this.keep(mixed, size, last);
  }

  /** Values groups, alone or with one wing, where no other play can be read from the cards. */
  checkTzzForTips(cards: CardCode[], type: number, last: FeatureValue): HintEntry | undefined {
    const tzz = FeatureOperate.getTzzForTips(cards, type, this.wildFigures);
    return FeatureOperate.compareTZZ(tzz, last) === 1 ? [cards.sort(rising), tzz] : undefined;
  }

  /**
   * Longer plays: those of the type that beat the last play, each set of cards once. What would be played as something
   * else is left to that play's finder.
   */
  checkTzz(plays: readonly CardCode[][], type: number, last: FeatureValue): HintEntry[] {
    const found = new Map<string, HintEntry>();
    for (const cards of plays) {
      const tzz = FeatureOperate.getCardsFeature(cards, last > 0 ? type : 0, this.wildFigures);
      if (VazMod.resolveFeatureValue(tzz).a !== type || FeatureOperate.compareTZZ(tzz, last) !== 1) continue;
      const key = cards.toSorted(rising).join();
      if (!found.has(key)) found.set(key, [cards, tzz]);
    }
    return [...found.values()];
  }

  /** Those that are plays of this size and beat the last one, ascending by value. */
  private keep(groups: CardCode[][], size: number, last: FeatureValue): HintEntry[] {
    const type = size < 4 ? size : VazEnum.bomb;
    return groups
      .map((cards) => this.checkTzzForTips(cards, type, last))
      .filter((entry) => entry !== undefined)
      .sort(byValue);
  }
}
