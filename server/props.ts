// The props of the card table: pieces, which a hand uses up, and time cards.

import { endOf, type Work } from './effects.ts';
import { countOf, spend } from './goods.ts';
import type { Player } from './player.ts';

/** Effect → the item of which one piece is used up per hand. */
const PIECES: Partial<Record<Work, number>> = {
  counter: 51,
  superDouble: 52,
  look: 53,
  keepLevel: 75,
  noLoss: 76,
  doubleScore: 77,
  friendCounter: 105,
  friendSuperDouble: 109,
  friendLook: 113,
};

/** Sold at the table; brings more title score. */
export const SCORE_CARD: Work = 'thirdMore';

const WORKS = new Map(Object.entries(PIECES).map(([work, id]) => [id, work as Work]));
/** The effect of an item; undefined if it is not a table prop. */
export const workOfPiece = (id: number): Work | undefined => WORKS.get(id);

export const piecesOf = (player: Player, work: Work): number => countOf(player, PIECES[work] ?? 0);

export const hasProp = (player: Player, work: Work): boolean => endOf(player, work) > 0 || piecesOf(player, work) > 0;

/** Uses a prop once: free with an active time card, otherwise for one piece. Null if the player has neither. */
export function useProp(player: Player, work: Work): 'card' | 'piece' | null {
  if (endOf(player, work) > 0) return 'card';
  const id = PIECES[work];
  if (!id || !spend(player, [{ id, num: 1 }])) return null;
  player.data('running').props.push(id);
  return 'piece';
}

/** When the effect expires, in seconds since 1970; 0 if no time card is active. */
export const endInSeconds = (player: Player, work: Work): number => Math.ceil(endOf(player, work) / 1000);
