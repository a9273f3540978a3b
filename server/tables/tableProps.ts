// Props at the table: card counter, look at the bottom cards, super double. Friend rooms use other items for them.

import type { MessageFields } from '#protocol/messages.ts';
import { endOf, type Work } from '../effects.ts';
import { countOf } from '../goods.ts';
import { STREAK_CARD } from '../items.ts';
import type { Player } from '../player.ts';
import { endInSeconds, hasProp, piecesOf, SCORE_CARD, useProp } from '../props.ts';
import type { Seat } from './hand.ts';
import { dayOffers } from './offers.ts';
import { looksBySkill } from './skills.ts';
import type { Table } from './table.ts';

type Prop = 'counter' | 'look' | 'superDouble';

const AMONG_FRIENDS = { counter: 'friendCounter', look: 'friendLook', superDouble: 'friendSuperDouble' } as const;

/** The effect that the prop has at this table. */
export const workAt = (table: Table | undefined, prop: Prop): Work => (table?.number ? AMONG_FRIENDS[prop] : prop);

/** Props that do nothing during a hand: the card that saves a win streak, and those used from the backpack. */
export const OTHERS: readonly number[] = [STREAK_CARD, 81, 82];

/** The client's button needs at least one piece, even while a time card is active. */
const superDoubles = (player: Player, work: Work): number => piecesOf(player, work) || (hasProp(player, work) ? 1 : 0);

type Entry = NonNullable<MessageFields<'common', 'S2C_PUSH_PROP_INFO'>['propInfo']>[number];

/** How many seconds the time card has left. */
const secondsLeft = (player: Player, work: Work): number =>
  Math.ceil(Math.max(0, endOf(player, work) - player.server.clock.now()) / 1000);

const propsForFriends = (player: Player): Entry[] => [
  { type: 105, count: piecesOf(player, 'friendCounter') },
  { type: 106, time: secondsLeft(player, 'friendCounter') },
  { type: 109, count: superDoubles(player, 'friendSuperDouble') },
  { type: 110, time: secondsLeft(player, 'friendSuperDouble') },
  { type: 113, count: piecesOf(player, 'friendLook') },
  { type: 114, time: secondsLeft(player, 'friendLook') },
];

/** Sends the numbers of all props that the table shows. */
export function tellProps(player: Player, table: Table | undefined): void {
  dayOffers(player); // a new day brings free ones
  player.push('common', 'S2C_PUSH_PROP_INFO', {
    propInfo: [
      { type: 5, count: piecesOf(player, 'counter'), time: endInSeconds(player, 'counter') },
      { type: 4, count: piecesOf(player, 'look'), time: endInSeconds(player, 'look') },
      { type: 3, count: superDoubles(player, 'superDouble'), time: endInSeconds(player, 'superDouble') },
      { type: 8, time: secondsLeft(player, SCORE_CARD) },
      ...OTHERS.map((type) => ({ type, count: countOf(player, type) })),
      ...(table?.number ? propsForFriends(player) : []),
    ],
  });
}

// A look at the bottom cards

/** Shows the bottom cards to a player with this prop before there is a landlord. The others are not told. */
export function tellLook(table: Table, player: Player): void {
  const { state, isBlood, isBidding } = table.hand!;
  if (isBlood || !isBidding || !(hasProp(player, workAt(table, 'look')) || looksBySkill(table, player))) return;
  player.push('common', 'S2C_PROP_USE_INFO', {
    type: 1,
    totalCount: piecesOf(player, 'look'),
    endTime: endInSeconds(player, 'look'),
    pubCards: state.bottom,
  });
}

/**
 * Uses up the look once there is a landlord, so a new deal doesn't cost another one. It is free if a hero has shown the
 * cards, or if the server plays for the player.
 */
export function useLook(table: Table, player: Player): void {
  const { auto } = table.state.sitters[table.seatOf(player.uid)]!;
  if (!auto && !looksBySkill(table, player)) useProp(player, workAt(table, 'look'));
}

// The card counter

const unseenBy = (table: Table, seat: Seat): number[] =>
  table.hand!.state.hands.flatMap((cards, other) => (other === seat ? [] : cards)).sort((a, b) => b - a);

/** The cards shown by the seat's counter; none if it has no active one. */
export function countedBy(table: Table, seat: Seat): { isOn: boolean; cards: number[] } {
  const isOn = table.state.sitters[seat]?.counts === true;
  return { isOn, cards: isOn ? unseenBy(table, seat) : [] };
}

export function tellCounter(table: Table, player: Player): void {
  const { isOn, cards } = countedBy(table, table.seatOf(player.uid));
  player.push('common', 'S2C_REMEMBERCARD_INFO', {
    isShow: isOn ? 1 : 0,
    count: piecesOf(player, 'counter'),
    endTime: endInSeconds(player, 'counter'),
    otherCards: cards,
  });
}

/**
 * Starts the player's card counter as soon as the landlord is decided. One piece lasts for the hand. None is used up for a
 * player who is out, or while the server plays.
 */
export function startCounter(table: Table, player: Player): void {
  const seat = table.seatOf(player.uid);
  const sitter = table.state.sitters[seat]!;
  const mayUse = !sitter.auto && table.isPlaying(seat);
  sitter.counts ||= table.countsForAll || (mayUse && useProp(player, workAt(table, 'counter')) !== null);
  tellCounter(table, player);
}
