// Remembers how much of a hand's end the player has seen. After a page reload the server sends the end again, and the page
// continues from there.

import { storage } from '#client/framework/persist/storage.ts';
import { rpData } from '../replay/ReplayInfo.ts';

/**
 * `question`: the offer before the result was answered; `bonus`: so was the one beside it; `prizes`: the prizes of a new
 * title were read; `look`: the look at the next bottom cards was taken; `shop`: the shop for a used-up prop was open;
 * `replay`: the hand is being watched again.
 */
type Part = 'question' | 'bonus' | 'prizes' | 'look' | 'shop' | 'replay';

/** Identifies the hand by its plays, which no two hands share. */
const plays = (): string => rpData.re_outInfo.map(({ cards }) => cards.join()).join(' ');

function partsOf(hand: string): readonly string[] {
  const seen = storage.get('seenEnd');
  return hand !== '' && seen.hand === hand ? seen.parts : [];
}

export const hasSeen = (part: Part): boolean => partsOf(plays()).includes(part);

export function noteSeen(part: Part, isSeen = true): void {
  const hand = plays();
  const others = partsOf(hand).filter((one) => one !== part);
  storage.set('seenEnd', { hand, parts: isSeen ? [...others, part] : others });
}
