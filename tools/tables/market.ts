// Generates the farm's market: offers, prices of shelves, and the merchant's wages.

import type { ConfigRows } from '#client/src/generated/configTypes.ts';

type Offer = ConfigRows['cfg_shop'];

const PAPER_MONEY = 10_000;
const DIAMONDS = 5;
const GOLD_BARS = 10_003;
/** Tools are sold for diamonds, at most three at once. */
const TOOLS = [14_002, 14_004, 14_011];
const TOOL_PRICE = 10;
const MOST_TOOLS = 3;
const OFFERS = 420;
/** Factor on the warehouse's selling price. */
const MARK_UP = 2.8;

/** Lists all goods once, then all of them twice, and so on. Larger amounts cost slightly more per unit. */
export function offers(items: readonly ConfigRows['cfg_item'][]): Offer[] {
  const goods = items.filter((row) => row.storageType > 0 && row.sell > 0);
  const plain = OFFERS - TOOLS.length * MOST_TOOLS;
  return Array.from({ length: OFFERS }, (_, at): Offer => {
    const shopId = at + 1;
    if (at >= plain) {
      const item = TOOLS[(at - plain) % TOOLS.length]!;
      const count = 1 + Math.floor((at - plain) / TOOLS.length);
      return { shopId, groupId: item, commodity: [[item, count]], price: [[DIAMONDS, TOOL_PRICE * count]] };
    }
    const { itemId, sell } = goods[at % goods.length]!;
    const count = 1 + Math.floor(at / goods.length);
    const one = sell === 1 ? 1 : Math.round(sell * MARK_UP);
    const price = Math.round(one * count * (1 + 0.02 * (count - 1)));
    return { shopId, groupId: itemId, commodity: [[itemId, count]], price: [[PAPER_MONEY, price]] };
  });
}

const SEAT_PRICES = [8, 16, 32, 64];
const FREE_SEATS = 6;
export const seats = (): ConfigRows['cfg_shopSeat'][] =>
  Array.from({ length: FREE_SEATS + SEAT_PRICES.length }, (_, at) => ({
    seatId: at + 1,
    seatPrice: at < FREE_SEATS ? [] : [[GOLD_BARS, SEAT_PRICES[at - FREE_SEATS]!] as const],
  }));

const DAY = 1440;
export const hires = (): ConfigRows['cfg_shopEmploy'][] => [
  { employId: 1, employType: 1, employNumber: 1, employTime: -1, employIcon: -1, employPrice: [[14_002, 1]] },
  ...[
    [1, 24],
    [3, 65],
    [7, 135],
    [30, 432],
  ].map(([days, price], at) => ({
    employId: at + 2,
    employType: 2,
    employNumber: -1,
    employTime: days! * DAY,
    employIcon: -1,
    employPrice: [[GOLD_BARS, price!] as const],
  })),
];
