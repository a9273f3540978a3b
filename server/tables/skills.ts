// Now and then a hero helps the player who owns his card: the card shows beside the seat, and something is different in this
// hand. Bots own no heroes, and friend rooms play without them.

import { GamePattern } from '#protocol/cards.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { award } from '../goods.ts';
import { hasHero } from '../heroes.ts';
import type { Player } from '../player.ts';
import { chances } from './deal.ts';
import type { Seat } from './hand.ts';
import type { Table } from './table.ts';

/** A use of a skill, as the client hears of it. */
export interface SkillUse {
  uid: number;
  cid: number;
  skill: number;
}

/** `hero`: whose card it takes. `cid` and `skill`: how the client knows it. */
const HIDDEN_COUNT = { hero: 400100, cid: 400100, skill: 6 };
const LOOK = { hero: 400100, cid: 4001001, skill: 1 };
const PRIZE = { hero: 400300, cid: 400300, skill: 3 };
/** Who has this card opens his hand for more than the others. */
const OPENER = { hero: 400200, multiple: 5 };
const OPEN_MULTIPLE = 4;
const OWN_OPEN_HAND = 4;

/** One hand in so many. */
const SELDOM = 12;
/** Card counters and looks at the bottom cards. */
const PRIZES = [51, 53];

function holds(table: Table, seat: Seat, hero: number): boolean {
  const player = table.accountAt(seat);
  return player !== null && hasHero(player, hero);
}

/** The same in every replay of the hand, and without a say in anything else. */
const isLucky = (table: Table, seat: Seat, { skill }: { skill: number }): boolean =>
  chances(`${table.hand!.options.seed}/${seat}/${skill}`)(SELDOM) === 0;

const mayUse = (table: Table, seat: Seat, skill: typeof LOOK): boolean =>
  table.number === 0 && holds(table, seat, skill.hero) && isLucky(table, seat, skill);

function use(table: Table, seat: Seat, { cid, skill }: typeof LOOK): void {
  const { uid } = table.dealtIn[seat]!;
  // The cards may have been dealt again.
  if (table.skills.some((used) => used.uid === uid && used.cid === cid)) return;
  const shown = { uid, cid, skill };
  table.skills.push(shown);
  table.tellAll('common', 'S2C_GENERAL_USESKILL', shown);
}

const seatsOf = (table: Table): Seat[] => table.dealtIn.map((_, seat) => seat);

/** What an open hand multiplies by, for each seat. */
export const openFactors = (table: Table): number[] =>
  seatsOf(table).map((seat) =>
    table.number === 0 && table.accountAt(seat) && holds(table, seat, OPENER.hero) ? OPENER.multiple : OPEN_MULTIPLE,
  );

export const openSkill = (table: Table, player: Player): MessageFields<'common', 'S2C_HAVE_SkILL'> =>
  table.number === 0 && hasHero(player, OPENER.hero)
    ? { hInfo: [{ type: OWN_OPEN_HAND, value: OPENER.multiple }] }
    : {};

/** The bidding begins: a look at the bottom cards. */
export function useLooks(table: Table): void {
  for (const seat of seatsOf(table)) if (table.playerAt(seat) && mayUse(table, seat, LOOK)) use(table, seat, LOOK);
}

export const looksBySkill = (table: Table, { uid }: Player): boolean =>
  table.skills.some((used) => used.uid === uid && used.cid === LOOK.cid);

/** There is a landlord: from now on nobody sees how many cards this seat holds. */
export function hideCounts(table: Table): void {
  for (const seat of seatsOf(table)) if (mayUse(table, seat, HIDDEN_COUNT)) use(table, seat, HIDDEN_COUNT);
}

/** A classic hand is over: a prop for the result to name; 0 none. */
export function winProp(table: Table, player: Player, seat: Seat): number {
  if (table.pattern !== GamePattern.CLASSIC || !mayUse(table, seat, PRIZE)) return 0;
  const id = PRIZES[seat % PRIZES.length]!;
  award(player, [{ id, num: 1 }]);
  return id;
}
