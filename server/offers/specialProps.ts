// The special props event: table props at a discount for diamonds, with a daily limit. It starts over each week.

import { thisWeek } from '../activities/periods.ts';
import { seconds } from '../clock.ts';
import { ofToday } from '../daily/ofToday.ts';
import { award, spend } from '../goods.ts';
import { DIAMONDS } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';

declare global {
  interface AccountSections {
    /** Offer → purchases on `day`. */
    specialProps: { day: number; bought: Record<number, number> };
  }
}

const OFFERS = [
  { id: 93, cnt: 1, limit: 1, price: [20, 10] },
  { id: 97, cnt: 1, limit: 1, price: [30, 15] },
  { id: 95, cnt: 1, limit: 1, price: [30, 15] },
  { id: 51, cnt: 10, limit: 3, price: [20, 12] },
  { id: 104, cnt: 1, limit: 2, price: [20, 12] },
  { id: 100, cnt: 1, limit: 1, price: [30, 18] },
];

const boughtToday = (player: Player): Record<number, number> => ofToday(player, 'specialProps', { bought: {} }).bought;

export const isAllBought = (player: Player): boolean =>
  OFFERS.every(({ limit }, gid) => (boughtToday(player)[gid + 1] ?? 0) >= limit);

export function specialProps(server: GameServer): void {
  server.keep('specialProps', () => ({ day: 0, bought: {} }));
  server.on('dayActivity', {
    C2S_DISCOUNT_SHOP_INFO(player) {
      const { start, end } = thisWeek(server.clock.now());
      const bought = boughtToday(player);
      const goodsList = OFFERS.map(({ id, cnt, limit, price }, index) => ({
        gid: index + 1,
        goods: [{ id, cnt }],
        buyCounts: [bought[index + 1] ?? 0, limit],
        price,
      }));
      return say('dayActivity', 'S2C_DISCOUNT_SHOP_INFO', { times: [seconds(start), seconds(end - 1)], goodsList });
    },
    C2S_BUY_DIS_SHOP_GOODS(player, { gid, cnt }) {
      const offer = OFFERS[gid - 1];
      const bought = boughtToday(player);
      const count = (bought[gid] ?? 0) + cnt;
      if (!offer || cnt < 1) return say('dayActivity', 'S2C_BUY_DIS_SHOP_GOODS', { errCode: 1 });
      if (count > offer.limit) return say('dayActivity', 'S2C_BUY_DIS_SHOP_GOODS', { errCode: 3 });
      if (!spend(player, [{ id: DIAMONDS, num: offer.price[1]! * cnt }]))
        return say('dayActivity', 'S2C_BUY_DIS_SHOP_GOODS', { errCode: 2 });
      bought[gid] = count;
      award(player, [{ id: offer.id, num: offer.cnt * cnt }]);
      const finishBuy = isAllBought(player) ? 1 : 0;
      return say('dayActivity', 'S2C_BUY_DIS_SHOP_GOODS', {
        finishBuy,
        list: [{ id: offer.id, cnt: offer.cnt * cnt }],
      });
    },
  });
}
