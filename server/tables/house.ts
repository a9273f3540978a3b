// House rules of a friend room; without them the usual rules apply.

import type { RoomSettings } from '#client/forServer/cards.ts';
import type { CardCode } from '#protocol/cards.ts';

export interface House {
  /** Kinds of plays that are not allowed. */
  refuses: NonNullable<RoomSettings['readRoomObj']>;
  /** The deck has no threes, fours and fives. */
  isShort: boolean;
  /** The cards are not shuffled, only gathered from the last hand. */
  isGathered: boolean;
  /** A player with both jokers has to bid. */
  jokersBid: boolean;
  /** The highest bid in points; 0: players call and grab instead. */
  points: number;
  /** Who bids first; -1 for a random seat. */
  first: number;
  /** The limit for each player's multiple; 0 for none. */
  topMultiple: number;
}

const JOKERS: readonly CardCode[] = [160, 170];
export const holdsJokers = (hand: readonly CardCode[]): boolean => JOKERS.every((joker) => hand.includes(joker));

const figure = (card: CardCode): number => Math.floor(card / 10);
const LOW = 5;

export const deckFor = (deck: readonly CardCode[], house?: House): readonly CardCode[] =>
  house?.isShort ? deck.filter((card) => figure(card) > LOW) : deck;

/** Cards that are swapped with random others after a hand. */
const SWAPPED_CARDS = 14;

/** Gathers the deck with equal cards together, as after a hand, and swaps a few. This makes more bombs. */
export function gathered(deck: readonly CardCode[], chance: (below: number) => number): CardCode[] {
  const order = new Map(deck.map((card) => [figure(card), chance(1_000_000)]));
  const cards = deck.toSorted((a, b) => order.get(figure(a))! - order.get(figure(b))! || a - b);
  for (let i = 0; i < SWAPPED_CARDS; i++) {
    const [one, other] = [chance(cards.length), chance(cards.length)];
    [cards[one], cards[other]] = [cards[other]!, cards[one]!];
  }
  return cards;
}
