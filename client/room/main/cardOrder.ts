import type { CardCode } from '#protocol/cards.ts';
import { PokerParse } from './poker/PokerParse.ts';

/** Highest card code first. */
export const highFirst = (cards: readonly CardCode[]): CardCode[] => cards.toSorted((a, b) => b - a);

/** Wild cards first, then the others; each part with the highest code first. */
export function wildFirst(cards: readonly CardCode[], wildFigures: readonly number[]): CardCode[] {
  const isWild = (card: CardCode): boolean => PokerParse.isWildCard(card, wildFigures).isWild;
  return [...highFirst(cards.filter(isWild)), ...highFirst(cards.filter((card) => !isWild(card)))];
}

/** Removes each of the cards once and ignores cards that are missing. */
export function takeOut(hand: readonly CardCode[], cards: readonly CardCode[]): CardCode[] {
  const rest = [...hand];
  for (const card of cards) {
    const at = rest.indexOf(card);
    if (at >= 0) rest.splice(at, 1);
  }
  return rest;
}
