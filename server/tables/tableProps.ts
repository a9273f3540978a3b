// The player's props for the table: card counter, look at the bottom cards, super double. Friend rooms have their own.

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

/** What does it at this table. */
export const workAt = (table: Table | undefined, prop: Prop): Work => (table?.number ? AMONG_FRIENDS[prop] : prop);

/** Of no use in the hand itself: the card that saves a streak, and those to which the way into the backpack leads. */
export const OTHERS: readonly number[] = [STREAK_CARD, 81, 82];

/** The client's button asks for a piece, also while a card works. */
const superDoubles = (player: Player, work: Work): number => piecesOf(player, work) || (hasProp(player, work) ? 1 : 0);

type Entry = NonNullable<MessageFields<'common', 'S2C_PUSH_PROP_INFO'>['propInfo']>[number];

/** For as long as the card still works, in seconds. */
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

/** All that the player's slots and buttons at the table count. */
export function tellProps(player: Player, table: Table | undefined): void {
  dayOffers(player); // a new day brings some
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

/** Who has one sees them before there is a landlord; nobody else is told. */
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
 * Once there is a landlord: a hand that is dealt again does not use it up, nor one in which a hero has looked, or in which
 * the server bids for a friend who is away.
 */
export function useLook(table: Table, player: Player): void {
  const { auto } = table.state.sitters[table.seatOf(player.uid)]!;
  if (!auto && !looksBySkill(table, player)) useProp(player, workAt(table, 'look'));
}

// The card counter

const unseenBy = (table: Table, seat: Seat): number[] =>
  table.hand!.state.hands.flatMap((cards, other) => (other === seat ? [] : cards)).sort((a, b) => b - a);

/** What the counter shows; nothing where none works. */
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
 * It works by itself where there is one, as soon as the hand has its sides. One piece does for the whole hand, and none is
 * used up for who is out already, or while the server plays for him.
 */
export function startCounter(table: Table, player: Player): void {
  const seat = table.seatOf(player.uid);
  const sitter = table.state.sitters[seat]!;
  const mayUse = !sitter.auto && table.isPlaying(seat);
  sitter.counts ||= table.countsForAll || (mayUse && useProp(player, workAt(table, 'counter')) !== null);
  tellCounter(table, player);
}
