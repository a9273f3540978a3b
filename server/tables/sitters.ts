// The players and bots at a table, and what the others see of them.

import type { MessageFields } from '#protocol/messages.ts';
import { membershipOf } from '../calls/membership.ts';
import { rankOf } from '../noble/index.ts';
import type { Seat } from './hand.ts';
import type { Persona } from './persona.ts';
import type { Table } from './table.ts';

export interface Sitter {
  uid: number;
  /** A bot's data; null for a player with an account. */
  persona: Persona | null;
  ready: boolean;
  /** The server plays for this player. */
  auto: boolean;
  /** A card counter is active in this hand. */
  counts?: boolean;
}

export const nameAt = (table: Table, seat: Seat): string =>
  table.accountAt(seat)?.data('profile').name ?? table.dealtIn[seat]?.persona?.name ?? '';

/** What the others see of a seat. */
export function seatRecord(table: Table, seat: Seat): MessageFields<'common', 'S2C_SOMEONE_MATCH'> {
  const sitter = table.dealtIn[seat];
  if (!sitter) return { sid: seat + 1 };
  const { persona, uid, ready, auto } = sitter;
  const place = table.hand?.state.places[seat] ?? 0;
  const common = {
    uid,
    sid: seat + 1,
    prepare: ready ? 1 : 0,
    auto: auto ? 1 : 0,
    finishIndex: place > 0 && place < 4 ? 1 : place,
    pressureScore: table.hand?.state.pressure[seat] ?? 0,
  };
  if (persona) {
    const { name, head, sex, purse, games } = persona;
    return { ...common, name, head, sex, coin: purse, xlcoin: purse, playCount: games, grade: 1, subGrade: 2 };
  }
  const player = table.accountAt(seat)!;
  const { name, face, sex } = player.data('profile');
  const { beans, bloodCoins, coupons } = player.data('purse');
  const { games, ...standing } = player.data('career');
  return {
    ...common,
    name,
    head: face,
    sex,
    coin: beans,
    xlcoin: bloodCoins,
    fujuan: coupons,
    playCount: games,
    newVip: membershipOf(player).vlevel,
    nobleLv: rankOf(player).nobleLv,
    ...standing,
  };
}
