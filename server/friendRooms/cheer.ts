// Cheering: a player buys the blessing of one of four figures. In a friend room everybody sees its badge.

import { dayOf } from '../clock.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { take } from '../purse.ts';
import type { Module } from '../server.ts';
import { matchmakers } from '../tables/matchmakers.ts';
import { hasMissedEnd } from '../tables/missed.ts';
import { FriendTable } from './FriendTable.ts';

declare global {
  interface AccountSections {
    /** The day of the last free blessing. */
    cheer: { day: number };
  }
}

const FIGURES = [2, 3, 4, 5];
const PRICE = 2;
const MOST = 10;
const Refusal = { poor: 1, closed: 2 } as const;

export const cheer: Module = (server) => {
  server.keep('cheer', () => ({ day: 0 }));
  /** The first blessing of a day is free, whichever figure it is. */
  const isFree = (player: Player): boolean => player.data('cheer').day !== dayOf(server.clock.now());
  const priceFor = (player: Player): number => (isFree(player) ? 0 : PRICE);

  const tableOf = (player: Player) => matchmakers.get(server)!.tableOf(player);
  /** The result screen leads here too. After a reconnect or reload its player may no longer have a seat. */
  const isOffered = (player: Player): boolean => tableOf(player) !== undefined || hasMissedEnd(player);

  server.on('common', {
    C2S_QUERY_ROOM_ACTIVITY_INFO(player) {
      const itemList = FIGURES.map((id) => ({ id, price: priceFor(player), buyCount: MOST }));
      const sw = isOffered(player) ? 1 : 0;
      return say('common', 'S2C_QUERY_ROOM_ACTIVITY_INFO', { zhuweiInfo: { sw, itemList } });
    },
    C2S_BUY_ZHUWEI(player, { id, buyNum }) {
      const table = tableOf(player);
      const refuse = (errCode: number) => say('common', 'S2C_BUY_ZHUWEI', { errCode, changeDiamod: priceFor(player) });
      if (!isOffered(player) || !FIGURES.includes(id) || buyNum < 1 || buyNum > MOST) return refuse(Refusal.closed);
      if (!take(player, { diamonds: priceFor(player) * buyNum })) return refuse(Refusal.poor);
      player.data('cheer').day = dayOf(server.clock.now());
      // Only friend rooms show the badge.
      if (table instanceof FriendTable) table.bless(player, id);
      return say('common', 'S2C_BUY_ZHUWEI', { changeDiamod: PRICE });
    },
  });
};
