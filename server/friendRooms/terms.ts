// The settings of a friend room: what its owner can choose, and what follows from it.

import { FRIEND_ROOM } from '#protocol/cards.ts';
import type { Message, MessageFields } from '#protocol/messages.ts';
import type { Room } from '../rooms.ts';
import type { House } from '../tables/house.ts';
import { NOBODY } from '../tables/multiple.ts';

/** The options of the dialog that creates a room. The rooms are free. */
export const OFFER = {
  gameType: FRIEND_ROOM,
  multiple: [1, 2, 5],
  topMultiple: [0, 32, 64, 128],
  pInfo: [{ count: 1 }, { count: 12 }, { count: 18 }],
} satisfies NonNullable<MessageFields<'roomCard', 'S2C_ROOM_INFO'>['rInfo']>[number];

export type Terms = Message<'roomCard', 'C2S_CREATE_ROOM'>;

const CALL_MODES = 3;

/** Whether the dialog offers these settings. */
export const isOffered = ({ pCount, multiple, topMultiple, callDZMode }: Terms): boolean =>
  OFFER.pInfo.some(({ count }) => count === pCount) &&
  OFFER.multiple.includes(multiple) &&
  OFFER.topMultiple.includes(topMultiple) &&
  callDZMode >= 0 &&
  callDZMode < CALL_MODES;

/** The money of bots in friend rooms, shown in their info box. */
const BOT_MONEY = 20_000;

/** A friend room as a table needs it. Points take the place of money. */
export const tableFor = ({ multiple }: Terms): Room => ({
  gameType: FRIEND_ROOM,
  bet: multiple,
  min: BOT_MONEY,
  max: 0,
  fee: 0,
  cap: 0,
  baseMultiple: 1,
  percent: 0,
});

/** Who bids first. */
const Order = { inTurn: 0, winner: 1 } as const;

export function houseFor(terms: Terms, last: { first: number; winner: number }): House {
  const { noTrioSingle, noTrioPair, noFourTwoPair, callIndex, callDZMode, topMultiple } = terms;
  const next = last.first === NOBODY ? NOBODY : (last.first + 1) % 3;
  return {
    refuses: { noTrioSingle, noTrioPair, noFourTwoPair },
    isShort: terms.noThreeToFive === 1,
    isGathered: terms.shuffleCards !== 1,
    jokersBid: terms.twoKingMustJDZ === 1,
    points: callDZMode === 0 ? 0 : callDZMode + 1,
    first: callIndex === Order.inTurn ? next : callIndex === Order.winner ? last.winner : NOBODY,
    topMultiple,
  };
}
