import { PokerParse } from '#client/room/main/poker/PokerParse.ts';
import type { CardCode } from '#protocol/cards.ts';

export const ACE = 14;
export const TWO = 15;
export const LITTLE_JOKER = 16;
export const BIG_JOKER = 17;

export const rising = (a: number, b: number): number => a - b;
export const falling = (a: number, b: number): number => b - a;

/** Counts the cards of each figure. The figure is the index. */
export function countFigures(cards: readonly CardCode[]): number[] {
  const counts = [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0];
  for (const card of cards) counts[PokerParse.getFigure(card)]!++;
  return counts;
}

/**
 * Returns the lowest figure of consecutive groups of `size` cards each, none above the ace; 0 when the cards form no such
 * run.
 */
export function runStart(cards: readonly CardCode[], size: number): number {
  const counts = countFigures(cards);
  const start = counts.findIndex((count) => count > 0);
  const end = start + cards.length / size;
  if (end - 1 > ACE) return 0;
  for (let figure = start; figure < end; figure++) if (counts[figure] !== size) return 0;
  return start;
}

/** Groups the cards by figure, lowest figure first, each group by suit. */
export function groupByFigure(cards: readonly CardCode[]): CardCode[][] {
  const groups: CardCode[][] = [];
  let last = 0;
  for (const card of [...cards].sort(rising)) {
    const figure = PokerParse.getFigure(card);
    if (figure === last) groups.at(-1)!.push(card);
    else groups.push([card]);
    last = figure;
  }
  return groups;
}

/** All combinations of `count` elements, in order. */
export function compose<T>(list: readonly T[], count: number): T[][] {
  if (count === 0 || list.length < count) return [];
  if (count === 1) return list.map((element) => [element]);
  return list.flatMap((element, i) => compose(list.slice(i + 1), count - 1).map((others) => [element, ...others]));
}
