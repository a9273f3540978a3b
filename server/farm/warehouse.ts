// The farm's warehouse: goods are sold for paper money and bought for gold bars. Each level has more room.

import items from '#assets/gameJson-assets/configs/cfg_item.json' with { type: 'json' };
import type { Item } from '#protocol/webApi.ts';
import { award, hasRoom, spend, warehouseLoads } from '../goods.ts';
import { GOLD_BARS, PAPER_MONEY } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { levelOf } from './experience.ts';
import { goodsIn, STORES } from './tables.ts';

const SELL = 1;
const ROWS = new Map(items.map((row) => [row.itemId, row]));

/** The total price of the goods; undefined if one of them can't be traded. */
function worth(goods: readonly Item[], column: 'sell' | 'goldValue'): number | undefined {
  const prices = goods.map(({ id, num }) => (ROWS.get(id)?.[column] ?? 0) * num);
  return prices.length > 0 && prices.every((price) => price > 0) ? prices.reduce((a, b) => a + b, 0) : undefined;
}

function sell(player: Player, goods: readonly Item[]): number {
  const price = worth(goods, 'sell');
  if (price === undefined || !spend(player, goods)) return 1;
  award(player, [{ id: PAPER_MONEY, num: price }]);
  return 0;
}

/** Error codes: 1 no room, 2 not for sale or too expensive. */
function buy(player: Player, goods: readonly Item[]): number {
  const price = worth(goods, 'goldValue');
  if (price === undefined) return 2;
  if (!hasRoom(player, goods)) return 1;
  if (!spend(player, [{ id: GOLD_BARS, num: price }])) return 2;
  award(player, goods);
  return 0;
}

/** Error codes: 1 already the highest level, 2 the farm's level is too low, 3 materials short. */
function extend(player: Player): number {
  const store = player.data('store');
  const next = STORES.get(store.level + 1);
  if (!next) return 1;
  if (levelOf(player) < next.needLevel) return 2;
  if (!spend(player, goodsIn(next.growCost))) return 3;
  store.level++;
  return 0;
}

const kinfo = (player: Player) => ({ level: player.data('store').level, loads: warehouseLoads(player) });

export const warehouse: Module = (server) => {
  server.on('manage', {
    C2S_KNCK_INFO: (player) => say('manage', 'S2C_KNCK_INFO', { kinfo: kinfo(player) }),
    C2S_KNCK_UP_LEVEL(player) {
      const errCode = extend(player);
      return say('manage', 'S2C_KNCK_UP_LEVEL', { errCode, kinfo: kinfo(player) });
    },
    C2S_BUY_ITEM(player, { handleType, items: wanted }) {
      const goods = wanted.map(({ id, cnt }) => ({ id: Number(id), num: Number(cnt) }));
      const errCode = goods.some(({ num }) => num <= 0 || !Number.isSafeInteger(num))
        ? 2
        : (handleType === SELL ? sell : buy)(player, goods);
      return say('manage', 'S2C_BUY_ITEM', { errCode });
    },
  });
};
