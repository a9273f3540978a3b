import { logger } from '#engine/log.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';

const log = logger('table');

/** A card code split up: its figure, and the rest beyond ten times the figure. */
export interface CardRecord {
  value: number;
  type: number;
}

type Row = Record<string, unknown>;

const isMore = (list: readonly unknown[], than: readonly unknown[], element: unknown): boolean =>
  list.filter((e) => e === element).length >= than.filter((e) => e === element).length;

const compare = (a: unknown, b: unknown): number => (a as number) - (b as number);

/** Encodes plays as feature values. Also contains list functions for the rule sets and the push handlers. */
export class VazMod {
  static calcFeatureValue(type: number, count: number, figure: number): FeatureValue {
    return VazMod.calcFeatureValue_convert(type, count, figure * 10 + 4);
  }

  /** `rest` is ten times the figure plus the last digit. */
  static calcFeatureValue_convert(type: number, count: number, rest: number): FeatureValue {
    return type * 1_000_000 + count * 10_000 + rest;
  }

  /** Returns the type, the count, and the figure with the last digit. */
  static resolveFeatureValue(value: FeatureValue = 0): { a: number; b: number; c: number } {
    const type = Math.trunc(value / 1_000_000);
    const rest = value - type * 1_000_000;
    return { a: type, b: Math.trunc(rest / 10_000), c: rest % 10_000 };
  }

  static numToObj(code: CardCode): CardRecord;
  static numToObj(codes: readonly CardCode[]): Record<number, CardRecord>;
  static numToObj(other: unknown): { value: null; type: null };
  static numToObj(codes: unknown): unknown {
    if (Array.isArray(codes)) return Object.fromEntries(codes.map((code, i) => [i, VazMod.numToObj(code)]));
    if (typeof codes !== 'number') return { value: null, type: null };
    const value = Math.trunc(codes / 10);
    return { value, type: codes - value * 10 };
  }

  static objToNum(card: readonly CardRecord[]): CardCode[];
  static objToNum(card: Partial<CardRecord>): CardCode | undefined;
  static objToNum(card: Partial<CardRecord> | readonly CardRecord[]): unknown {
    if (Array.isArray(card)) return card.map((one) => VazMod.objToNum(one));
    const { value = 0, type } = card as Partial<CardRecord>;
    if (type !== undefined) return type + 10 * value;
    log.error('转换牌失败', card);
    return undefined;
  }

  /** @outside */
  static objToArr<T>(map: Record<string | number, T>): T[] {
    return Object.values(map);
  }

  /** @outside */
  static objArrToNum(cards: readonly CardRecord[]): CardCode[] {
    return cards.map(({ value, type }) => Number(`${value}${type}`));
  }

  /** @outside */
  static cardsToObj_ToArr_SortRise(codes: readonly CardCode[]): CardRecord[] {
    return codes.map((code) => VazMod.numToObj(code)).sort(VazMod.sortRise());
  }

  static sortRise(key = 'value', tieKey = 'type'): (a: object, b: object) => number {
    return (a, b) => compare((a as Row)[key], (b as Row)[key]) || compare((a as Row)[tieKey], (b as Row)[tieKey]);
  }

  /** @outside */
  static sortDes(key = 'value', tieKey = 'type'): (a: object, b: object) => number {
    const rise = VazMod.sortRise(key, tieKey);
    return (a, b) => rise(b, a);
  }

  static isKing(card: CardRecord): boolean {
    return card.value === 16 || card.value === 17;
  }

  /**
   * Whether the list contains the element. With `other`, both lists must contain it, this one at least as often. @outside
   */
  static isContains<T>(list: readonly T[], element: T, other?: readonly T[]): boolean {
    if (!list.includes(element)) return false;
    return other === undefined || (other.includes(element) && isMore(list, other, element));
  }

  /** Groups equal elements. Sorts the list, in text order. */
  static convertLengthObj<T extends string | number>(
    list: T[],
  ): Record<string | number, { len: number; cards: T[]; value: T }> {
    const found: Record<string | number, { len: number; cards: T[]; value: T }> = {};
    for (const value of list.sort((a, b) => (String(a) < String(b) ? -1 : 1))) {
      const entry = (found[value] ??= { len: 0, cards: [], value });
      entry.len++;
      entry.cards.push(value);
    }
    return found;
  }

  /** Elements that only one of the lists contains, however often. */
  static getRemainCards<T>(a: readonly T[], b: readonly T[]): T[] {
    return [...a.filter((card) => !b.includes(card)), ...b.filter((card) => !a.includes(card))];
  }

  /** The first list without as many copies of each element as the second contains, ascending. @outside */
  static getRemainCardsByObj(a: readonly number[], b: readonly number[]): number[] {
    const taken = VazMod.convertLengthObj([...b]);
    return Object.values(VazMod.convertLengthObj([...a])).flatMap(({ cards, value }) =>
      cards.slice(taken[value]?.len ?? 0),
    );
  }

  /** Whether the list contains a card of the code's figure. */
  static isContains_PokerArr(codes: readonly CardCode[], code: CardCode): boolean {
    const figure = Math.round(code / 10);
    return codes.some((one) => Math.round(one / 10) === figure);
  }

  /** Whether more than `limit` of the cards are jokers. @outside */
  static checkKingBombIsToMore(limit: number, cards: readonly CardRecord[]): boolean {
    return cards.filter((card) => card.value >= 16).length > limit;
  }
}
