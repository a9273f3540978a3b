// The props of the card table: pieces that a hand uses up, and cards that work for a while.

import { endOf, type Work } from './effects.ts';
import { countOf, spend } from './goods.ts';
import type { Player } from './player.ts';

/** The item of which one piece does it once. */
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

/** Sold at the table for more title score. */
export const SCORE_CARD: Work = 'thirdMore';

const WORKS = new Map(Object.entries(PIECES).map(([work, id]) => [id, work as Work]));
/** Undefined for an item that does nothing at the card table. */
export const workOfPiece = (id: number): Work | undefined => WORKS.get(id);

export const piecesOf = (player: Player, work: Work): number => countOf(player, PIECES[work] ?? 0);

export const hasProp = (player: Player, work: Work): boolean => endOf(player, work) > 0 || piecesOf(player, work) > 0;

/** Once: for nothing while a card does it, else for a piece. Null when the player has neither. */
export function useProp(player: Player, work: Work): 'card' | 'piece' | null {
  if (endOf(player, work) > 0) return 'card';
  const id = PIECES[work];
  if (!id || !spend(player, [{ id, num: 1 }])) return null;
  player.data('running').props.push(id);
  return 'piece';
}

/** In whole seconds since 1970, as the client counts; 0 when no card does it. */
export const endInSeconds = (player: Player, work: Work): number => Math.ceil(endOf(player, work) / 1000);
