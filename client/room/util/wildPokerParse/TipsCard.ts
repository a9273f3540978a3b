import { PokerParse } from '#client/room/main/poker/PokerParse.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { TWO, compose, rising } from '../mon/figures.ts';
import { VazMod } from '../mon/VazMod.ts';
import type { HintEntry } from '../rules.ts';
import { VazEnum } from '../VazPokerParse/VazFeature.ts';
import { FeatureCard, type WildKind } from './FeatureCard.ts';
import { FeatureOperate } from './FeatureOperate.ts';

export const byValue = (a: HintEntry, b: HintEntry): number => a[1] - b[1];

export const typeOf = ([, tzz]: HintEntry): number => VazMod.resolveFeatureValue(tzz).a;

interface WildInfo {
  sky: WildKind;
  floor: WildKind;
  sumCount: number;
  cards: readonly CardCode[];
  fig: number[];
  figFilter: number[];
}

/** The cards of one hint request, grouped for the finders of the wild games. */
export class TipsCard {
  /** The cards by figure, in the order in which the figures first appear. */
  readonly cache = new Map<number, CardCode[]>();
  /** The wild cards, ascending. The lowest are used first. */
  readonly wildCards: CardCode[] = [];
  /** The distinct natural figures, ascending. */
  readonly natural: number[];
  readonly wildFigures: readonly number[];
  private readonly handedOut = new Set<CardCode>();

  /** `wildFigures`: the sky figure, then the floor figure. */
  constructor(
    readonly cards: readonly CardCode[],
    ...wildFigures: readonly number[]
  ) {
    this.wildFigures = wildFigures;
    for (const card of cards) {
      const figure = PokerParse.getFigure(card);
      const group = this.cache.get(figure);
      if (group) group.push(card);
      else this.cache.set(figure, [card]);
      if (wildFigures.includes(figure)) this.wildCards.push(card);
    }
    this.wildCards.sort(rising);
    this.natural = [...this.cache.keys()].filter((figure) => !this.isWild(figure)).sort(rising);
  }

  isWild(figure: number): boolean {
    return this.wildFigures.includes(figure);
  }

  /** Whether the game has a sky and a floor wild figure. */
  hasTwoWilds(): boolean {
    return this.wildFigures.length === 2 && this.wildFigures.every((figure) => figure > 0);
  }

  isWildCard(card: CardCode): boolean {
    return this.isWild(PokerParse.getFigure(card));
  }

  /** The cards that are not in `taken`. */
  getScreenCards(taken: readonly CardCode[]): CardCode[] {
    return this.cards.filter((card) => !taken.includes(card));
  }

  /**
   * Finds groups of one natural figure. `split` also takes parts of larger groups, but never of a four unless four cards are
   * wanted. `allSingles` lets every figure give a single.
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

  /** Finds natural groups that wild cards complete. */
  getCombinationWithWildNew(last: FeatureValue, size: number): HintEntry[] {
    const groups = this.natural
      .filter((figure) => figure <= TWO)
      .map((figure) => this.cache.get(figure)!)
      .filter(({ length }) => length < size && length + this.wildCards.length >= size);
    return this.keep(
      groups.map((cards) => [...cards, ...this.wildCards.slice(0, size - cards.length)]),
      size,
      last,
    );
  }

  /** Finds groups of wild cards alone. When the hand has both kinds, each group mixes them. */
  getCombinationOnlyWildNew(last: FeatureValue, size: number): HintEntry[] {
    if (this.wildCards.length < size) return [];
    const [sky, floor] = this.wildFigures.map((figure) => this.cache.get(figure)?.length ?? 0);
    const split = Math.max(sky ?? 0, floor ?? 0);
    const [head, tail] = [this.wildCards.slice(0, split), this.wildCards.slice(split)];
    if (tail.length === 0) return this.keep([head.slice(0, size)], size, last);
    const mixed: CardCode[][] = [];
    for (let first = 1; first <= split && first < size; first++) {
      if (tail.length >= size - first) mixed.push([...head.slice(0, first), ...tail.slice(0, size - first)]);
    }
    return this.keep(mixed, size, last);
  }

  /** Values a group, alone or with one wing, whose cards allow no other play. */
  checkTzzForTips(cards: CardCode[], type: number, last: FeatureValue): HintEntry | undefined {
    const tzz = FeatureOperate.getTzzForTips(cards, type, this.wildFigures);
    return FeatureOperate.compareTZZ(tzz, last) === 1 ? [cards.sort(rising), tzz] : undefined;
  }

  /**
   * Keeps the longer plays that have this type and beat the last play, each set of cards once. Cards that would be played as
   * another type are left to the finder of that type.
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

  /** Keeps the groups that are plays of this size and beat the last one, ascending by value. */
  private keep(groups: CardCode[][], size: number, last: FeatureValue): HintEntry[] {
    const type = size < 4 ? size : VazEnum.bomb;
    return groups
      .map((cards) => this.checkTzzForTips(cards, type, last))
      .filter((entry) => entry !== undefined)
      .sort(byValue);
  }

  // ---- queries that the finders don't use

  /** The wild cards with their figures, ascending, and the number of each kind. */
  get wild(): WildInfo {
    const { sky, floor, sumCount, figFlitter } = new FeatureCard(this.cards, ...this.wildFigures).wild;
    const fig = this.wildCards.map((card) => PokerParse.getFigure(card));
    return { sky, floor, sumCount, cards: this.wildCards, fig, figFilter: figFlitter };
  }

  /** The natural cards with their figures, ascending. @outside */
  get noWildInfo(): { cards: CardCode[]; fig: number[]; figFilter: readonly number[] } {
    const cards = this.cards.filter((card) => !this.isWildCard(card)).sort(rising);
    return { cards, fig: cards.map((card) => PokerParse.getFigure(card)), figFilter: this.natural };
  }

  /** The natural cards; the figure is the index. @outside */
  get valueCards(): CardCode[][] {
    const list: CardCode[][] = [];
    for (const figure of this.natural) list[figure] = this.cache.get(figure)!;
    return list;
  }

  get wildCount(): number {
    return this.wildCards.length;
  }

  get wildNum(): number {
    return this.wildFigures[0] ?? -1;
  }

  /** @outside */
  checkIsWild(figure: number): { isWild: boolean; wildType: '' | 'sky' | 'floor' } {
    const wildType = (['sky', 'floor'] as const)[this.wildFigures.indexOf(figure)] ?? '';
    return { isWild: wildType !== '', wildType };
  }

  /** @outside */
  parseTzzSingle(value: FeatureValue): { pokerType: number; count: number; cardv: number } {
    const { a, b } = VazMod.resolveFeatureValue(value);
    return { pokerType: a, count: b, cardv: Math.trunc((value % 1000) / 10) };
  }

  /** @outside */
  getAllFigFilter(): number[] {
    return [...this.cache.keys()].sort(rising);
  }

  tailor(cards: readonly CardCode[], taken: readonly CardCode[]): CardCode[] {
    return cards.filter((card) => !taken.includes(card));
  }

  /** The cards that none of the plays uses. */
  getRemainCards(cards: readonly CardCode[], plays: readonly HintEntry[]): CardCode[] {
    return this.tailor(
      cards,
      plays.flatMap(([used]) => used),
    );
  }

  /** Neighbouring cards of one figure; with `split`, also parts of larger groups. @outside */
  getSameCard(cards: readonly CardCode[], last: FeatureValue, size: number, split = false): HintEntry[] {
    if (cards.length < size) return [];
    const type = size < 4 ? size : VazEnum.bomb;
    return [...this.cache.values()]
      .filter(({ length }) => split || length === size)
      .flatMap((group) => group.slice(size - 1).map((_, from) => group.slice(from, from + size)))
      .map((play): HintEntry => [play, FeatureOperate.getCardsFeature(play, type, this.wildFigures)])
      .filter(([, tzz]) => FeatureOperate.compareTZZ(tzz, last) === 1);
  }

  /** All combinations of wild and natural cards. @outside */
  getCombinationWithWild(last: FeatureValue, size: number): HintEntry[] {
    if (this.wildCards.length === 0) return [];
    const isMixed = (cards: CardCode[]): boolean => new Set(cards.map((card) => this.isWildCard(card))).size === 2;
    return this.keep(compose(this.cards, size).filter(isMixed), size, last);
  }

  /** @outside */
  getCombinationOnlyWild(last: FeatureValue, size: number): HintEntry[] {
    return this.getCombinationOnlyWildNew(last, size);
  }

  /** Returns a card of this figure that the hand does not hold, the highest suit first, and each card once. @outside */
  getSurplusBigCardV(figure: number): CardCode | undefined {
    const held = this.cache.get(figure);
    if (!held || figure > TWO) return undefined;
    const free = [4, 3, 2, 1].map((suit) => figure * 10 + suit);
    const card = free.find((one) => !held.includes(one) && !this.handedOut.has(one));
    if (card) this.handedOut.add(card);
    return card;
  }

  /** Always 0, since hints don't count jokers. */
  getJokerNumber(): number {
    return 0;
  }

  /** Index of the first card of this figure, or else of the first wild card; -1 without either. @outside */
  findValueInCards(cards: readonly CardCode[], figure: number): number {
    const at = cards.findIndex((card) => PokerParse.getFigure(card) === figure);
    return at >= 0 ? at : cards.findIndex((card) => this.isWildCard(card));
  }
}
