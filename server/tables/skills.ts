// Hero skills: now and then a hero helps a player who owns its card. The card is shown beside the seat and gives an
// advantage in this hand. Bots own no heroes, and friend rooms play without them.

import { GamePattern } from '#protocol/cards.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { award } from '../goods.ts';
import { hasHero } from '../heroes.ts';
import type { Player } from '../player.ts';
import { chances } from './deal.ts';
import type { Seat } from './hand.ts';
import type { Table } from './table.ts';

/** The use of a skill as messages describe it. */
export interface SkillUse {
  uid: number;
  cid: number;
  skill: number;
}

/** `hero`: the card that the player needs. `cid`, `skill`: numbers in messages. */
const HIDDEN_COUNT = { hero: 400100, cid: 400100, skill: 6 };
const LOOK = { hero: 400100, cid: 4001001, skill: 1 };
const PRIZE = { hero: 400300, cid: 400300, skill: 3 };
/** A player with this card gets a higher multiplier for an open hand. */
const OPENER = { hero: 400200, multiple: 5 };
const OPEN_MULTIPLE = 4;
const OWN_OPEN_HAND = 4;

/** A skill works in one of this many hands. */
const ONE_HAND_IN = 12;
/** A card counter, and a look at the bottom cards. */
const PRIZES = [51, 53];

function holds(table: Table, seat: Seat, hero: number): boolean {
  const player = table.accountAt(seat);
  return player !== null && hasHero(player, hero);
}

/** Depends only on the hand's seed, so that a replay gives the same result. */
const isLucky = (table: Table, seat: Seat, { skill }: { skill: number }): boolean =>
  chances(`${table.hand!.options.seed}/${seat}/${skill}`)(ONE_HAND_IN) === 0;

const mayUse = (table: Table, seat: Seat, skill: typeof LOOK): boolean =>
  table.number === 0 && holds(table, seat, skill.hero) && isLucky(table, seat, skill);

function use(table: Table, seat: Seat, { cid, skill }: typeof LOOK): void {
  const { uid } = table.dealtIn[seat]!;
  // The skill was already used before the cards were dealt again.
  if (table.skills.some((used) => used.uid === uid && used.cid === cid)) return;
  const shown = { uid, cid, skill };
  table.skills.push(shown);
  table.tellAll('common', 'S2C_GENERAL_USESKILL', shown);
}

const seatsOf = (table: Table): Seat[] => table.dealtIn.map((_, seat) => seat);

/** The multiplier of an open hand, by seat. */
export const openFactors = (table: Table): number[] =>
  seatsOf(table).map((seat) =>
    table.number === 0 && table.accountAt(seat) && holds(table, seat, OPENER.hero) ? OPENER.multiple : OPEN_MULTIPLE,
  );

export const openSkill = (table: Table, player: Player): MessageFields<'common', 'S2C_HAVE_SkILL'> =>
  table.number === 0 && hasHero(player, OPENER.hero)
    ? { hInfo: [{ type: OWN_OPEN_HAND, value: OPENER.multiple }] }
    : {};

/** When the bidding begins, the skill shows the bottom cards. */
export function useLooks(table: Table): void {
  for (const seat of seatsOf(table)) if (table.playerAt(seat) && mayUse(table, seat, LOOK)) use(table, seat, LOOK);
}

export const looksBySkill = (table: Table, { uid }: Player): boolean =>
  table.skills.some((used) => used.uid === uid && used.cid === LOOK.cid);

/** When the landlord is decided, the skill hides the seat's number of cards. */
export function hideCounts(table: Table): void {
  for (const seat of seatsOf(table)) if (mayUse(table, seat, HIDDEN_COUNT)) use(table, seat, HIDDEN_COUNT);
}

/** After a classic hand, the skill brings a prop for the result screen; 0 for none. */
export function winProp(table: Table, player: Player, seat: Seat): number {
  if (table.pattern !== GamePattern.CLASSIC || !mayUse(table, seat, PRIZE)) return 0;
  const id = PRIZES[seat % PRIZES.length]!;
  award(player, [{ id, num: 1 }]);
  return id;
}
