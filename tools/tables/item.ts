// What the farm's goods cost, from the time and the goods that it takes to make them. The rows themselves are written by
// hand. Four of them are no prizes or goods of the farm: 120 and 121 are exchanged for coupons, 1000 and 1001 are used
// from the backpack.

import { type Making, worth } from '#server/farm/worth.ts';

/** The warehouse pays half of the seed: customers pay for all of it, and for the work. */
const SHARE = 0.5;

/** Minutes in the fields and stables that one unit of a factory's goods stands for. */
function rawMinutes(itemId: number, goods: ReadonlyMap<number, Making>): number {
  const { minutes, needs, kind } = goods.get(itemId)!;
  if (kind !== 'factory') return minutes;
  return needs.reduce((sum, [need = 0, count = 0]) => sum + rawMinutes(need, goods) * count, 0);
}

/** Sets what a unit sells for, what a missing one costs in gold bars, and how many friends are asked for. */
export function priceGoods(
  items: readonly { itemId: number; sell: number; goldValue: number; resortNum: number }[],
  goods: ReadonlyMap<number, Making>,
): void {
  for (const item of items) {
    const making = goods.get(item.itemId);
    if (!making) continue;
    const ownMinutes = making.kind === 'factory' ? making.minutes : 0;
    item.sell = Math.round(worth(item.itemId, goods, SHARE));
    // One bar for five minutes, as for a speed-up.
    item.goldValue = Math.ceil((ownMinutes + rawMinutes(item.itemId, goods)) / 5);
    // As many as two hours bring, and never more than a friend can spare.
    item.resortNum = Math.min(24, Math.max(1, Math.floor(120 / making.minutes)));
  }
}
