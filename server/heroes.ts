// Hero cards: a player who has a hero's card uses its expressions for free. Everybody has the first hero; the other cards
// are in the bag.

import type { MessageFields } from '#protocol/messages.ts';
import { countOf } from './goods.ts';
import { DIAMONDS } from './items.ts';
import type { Player } from './player.ts';

const FIRST = 400100;
/** Heroes that come with a pack of expressions. */
export const PACKS: readonly number[] = [FIRST, 400200, 400300, 400400, 400500];
export const EXPRESSIONS = 5;

/** Price of one expression without the hero's card. */
const PRICE = 2;

export const hasHero = (player: Player, hero: number): boolean => hero === FIRST || countOf(player, hero) > 0;

export const heroCards = (player: Player): MessageFields<'common', 'S2C_DEFER_INFO'>['gInfo'] =>
  PACKS.filter((cid) => hasHero(player, cid)).map((cid) => ({ cid, startTime: 0, endTime: -1 }));

export const expressionPrices: MessageFields<'common', 'S2C_CONFIG_PUSH'> = {
  conf: PACKS.map((gid) => ({ gid, num: PRICE, tid: DIAMONDS })),
};
export const expressionPrice = { diamonds: PRICE };
