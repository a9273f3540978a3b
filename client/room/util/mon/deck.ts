import type { CardCode } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';

export interface Deck {
  readonly cards: readonly CardCode[];
  /** Number of cards that the landlord holds at the start of the play. */
  readonly largestHand: number;
}

const SUITED: readonly CardCode[] = Array.from({ length: 13 }, (_, i) => i + 3).flatMap((figure) =>
  [1, 2, 3, 4].map((suit) => figure * 10 + suit),
);
const ONE_DECK: readonly CardCode[] = [...SUITED, 160, 170];

const CLASSIC: Deck = { cards: ONE_DECK, largestHand: 20 };
const FOUR_PLAYERS: Deck = { cards: [...ONE_DECK, ...ONE_DECK], largestHand: 33 };
const CONTINUOUS_BOMB: Deck = { cards: [...SUITED, 160, 161, 162, 163, 170, 171, 172, 173], largestHand: 22 };

const DECKS = { one: CLASSIC, two: FOUR_PLAYERS, 'eight jokers': CONTINUOUS_BOMB };

export function deckOf(gamePattern: number): Deck {
  return DECKS[gameOf(gamePattern).deck];
}

const KNOWN = new Set(ONE_DECK);

/** Whether one hand of the game could hold all these cards. */
export function isFromDeck(cards: readonly CardCode[], gamePattern: number): boolean {
  const deck = deckOf(gamePattern);
  // The jokers of the continuous-bomb game may have any code of their kind.
  const isKnown = (card: CardCode): boolean =>
    KNOWN.has(card) || (deck === CONTINUOUS_BOMB && Number.isInteger(card) && card >= 160 && card < 180);
  const times = (card: CardCode): number => cards.reduce((sum, one) => sum + Number(one === card), 0);
  const copies = deck === FOUR_PLAYERS ? 2 : 1;
  return cards.length <= deck.largestHand && cards.every((card) => isKnown(card) && times(card) <= copies);
}
