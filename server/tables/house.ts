// What a friend room plays by. Without it the usual rules hold.

import type { RoomSettings } from '#client/forServer/cards.ts';
import type { CardCode } from '#protocol/cards.ts';

export interface House {
  /** The plays that are no play here. */
  refuses: NonNullable<RoomSettings['readRoomObj']>;
  /** Without threes, fours and fives. */
  isShort: boolean;
  /** The cards come as they were gathered after the last hand. */
  isGathered: boolean;
  /** Who holds both jokers has to bid. */
  jokersBid: boolean;
  /** Bids are points, up to so many; 0 call and grab. */
  points: number;
  /** Who bids first; -1 anybody. */
  first: number;
  /** The most that anybody's stake is multiplied by; 0 no limit. */
  topMultiple: number;
}

const JOKERS: readonly CardCode[] = [160, 170];
export const holdsJokers = (hand: readonly CardCode[]): boolean => JOKERS.every((joker) => hand.includes(joker));

const figure = (card: CardCode): number => Math.floor(card / 10);
const LOW = 5;

export const deckFor = (deck: readonly CardCode[], house?: House): readonly CardCode[] =>
  house?.isShort ? deck.filter((card) => figure(card) > LOW) : deck;

/** Cards that change places with any other after a hand. */
const STIRRED = 14;

/** Figures lie together as they were played, but for a few cards: that makes more bombs. */
export function gathered(deck: readonly CardCode[], chance: (below: number) => number): CardCode[] {
  const order = new Map(deck.map((card) => [figure(card), chance(1_000_000)]));
  const cards = deck.toSorted((a, b) => order.get(figure(a))! - order.get(figure(b))! || a - b);
  for (let i = 0; i < STIRRED; i++) {
    const [one, other] = [chance(cards.length), chance(cards.length)];
    [cards[one], cards[other]] = [cards[other]!, cards[one]!];
  }
  return cards;
}
