// Remembers how much of a hand's end the player has seen. After a page reload the server sends the end again, and the page
// continues from there.

import { storage } from '#client/framework/persist/storage.ts';
import { rpData } from '../replay/ReplayInfo.ts';

/**
 * What the player has done. `question`: answered the offer before the result. `bonus`: seen the bonus beside the result.
 * `prizes`: read the prizes of a new title. `look`: taken the look at the next bottom cards. `shop`: seen the shop for a
 * used-up prop. `replay`: opened the replay, which is still running.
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
