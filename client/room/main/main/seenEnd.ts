// What the player has seen of the end of a hand. The server tells the end again to a page that begins anew: this tells
// that page how far he was.

import { storage } from '#client/framework/persist/storage.ts';
import { rpData } from '../replay/ReplayInfo.ts';

/**
 * The question before the result and the bonus beside it were answered; the prizes of a new title were read; the look at
 * the next bottom cards was taken; the shop for what ran out was open; the hand is watched again.
 */
type Part = 'question' | 'bonus' | 'prizes' | 'look' | 'shop' | 'replay';

/** No two hands have the same. */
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
