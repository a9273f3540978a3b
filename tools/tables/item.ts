// Calculates the prices of the farm's goods from the time and the goods needed to make them. The other columns of the item
// table are edited by hand. Four items belong neither to prizes nor to the farm: 120 and 121 are exchanged for coupons, 1000
// and 1001 are used from the backpack.

import type { ItemPair } from '#client/framework/config/ConfigType.ts';
import type { ConfigRows } from '#client/src/generated/configTypes.ts';

/** How goods are made. */
export interface Making {
  minutes: number;
  /** Number of units in one batch. */
  yields: number;
  needs: readonly ItemPair[];
  kind: 'crop' | 'feed' | 'animal' | 'factory';
  seedPrice: number;
  /** Building where they are made, and the required level. */
  building: number;
  level: number;
}

const FARMLAND = 10003;
const FEED_MILL = 10010;

export function makings(
  plants: readonly ConfigRows['cfg_plant'][],
  animals: readonly ConfigRows['cfg_animalBreeding'][],
  products: readonly ConfigRows['cfg_ManorFactory'][],
): Map<number, Making> {
  const all = new Map<number, Making>();
  const add = (harvest: readonly ItemPair[], making: Omit<Making, 'yields'>): void => {
    for (const [itemId, yields] of harvest) all.set(itemId, { ...making, yields });
  };
  for (const { harvest, productionTime: minutes, buy, needLevel: level } of plants)
    add(harvest, { minutes, needs: [], kind: 'crop', seedPrice: buy[0]?.[1] ?? 0, building: FARMLAND, level });
  for (const { harvest, feedtime: minutes, feedCost: needs, animalType: building } of animals)
    add(harvest, { minutes, needs, kind: 'animal', seedPrice: 0, building, level: 1 });
  for (const {
    harvest,
    productionTime: minutes,
    productCost: needs,
    productId: building,
    needLevel: level,
  } of products) {
    const kind = building === FEED_MILL ? 'feed' : 'factory';
    add(harvest, { minutes, needs, kind, seedPrice: 0, building, level });
  }
  return all;
}

/** Value of one unit in money: the working time, the ingredients, and a share of the seed's price. */
export function worth(itemId: number, goods: ReadonlyMap<number, Making>, share: number): number {
  const { minutes, yields, needs, kind, seedPrice } = goods.get(itemId)!;
  if (kind === 'crop') return Math.max(1, seedPrice * share);
  const used = needs.reduce((sum, [need, count]) => sum + worth(need, goods, share) * count, 0);
  // Feed is worth twice its time, since its ingredients are cheap.
  return kind === 'feed' ? Math.max(minutes * 2, used) / yields : minutes / 2 + used;
}

/** Share of the seed's price in the selling price. Customers pay for the whole seed. */
const SHARE = 0.5;

/** Minutes of growing and breeding for the ingredients of one unit. */
function rawMinutes(itemId: number, goods: ReadonlyMap<number, Making>): number {
  const { minutes, needs, kind } = goods.get(itemId)!;
  if (kind !== 'factory') return minutes;
  return needs.reduce((sum, [need, count]) => sum + rawMinutes(need, goods) * count, 0);
}

/** Sets the selling price, the gold bars for a missing unit, and how many units friends are asked for. */
export function priceGoods(
  items: readonly { itemId: number; sell: number; goldValue: number; resortNum: number }[],
  goods: ReadonlyMap<number, Making>,
): void {
  for (const item of items) {
    const making = goods.get(item.itemId);
    if (!making) continue;
    const ownMinutes = making.kind === 'factory' ? making.minutes : 0;
    item.sell = Math.round(worth(item.itemId, goods, SHARE));
    // One gold bar for five minutes, the same as a speed-up.
    item.goldValue = Math.ceil((ownMinutes + rawMinutes(item.itemId, goods)) / 5);
    // The production of two hours, but not more than a friend can spare.
    item.resortNum = Math.min(24, Math.max(1, Math.floor(120 / making.minutes)));
  }
}
