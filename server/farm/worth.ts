// What the farm's goods are worth in paper money: the seed, the feed and the time that they take.

export interface Making {
  minutes: number;
  /** Units from one batch. */
  yields: number;
  needs: readonly (readonly number[])[];
  kind: 'crop' | 'feed' | 'animal' | 'factory';
  seedPrice: number;
}

type Pairs = readonly (readonly number[])[];
interface Rows {
  plants: readonly { harvest: Pairs; productionTime: number; buy: Pairs }[];
  animals: readonly { harvest: Pairs; feedtime: number; feedCost: Pairs }[];
  products: readonly { harvest: Pairs; productionTime: number; productCost: Pairs; productId: number }[];
}

const FEED_MILL = 10010;

/** How each good comes about. */
export function makings({ plants, animals, products }: Rows): Map<number, Making> {
  const all = new Map<number, Making>();
  const add = (harvest: Pairs, making: Omit<Making, 'yields'>): void => {
    for (const [itemId = 0, yields = 1] of harvest) all.set(itemId, { ...making, yields });
  };
  for (const row of plants)
    add(row.harvest, { minutes: row.productionTime, needs: [], kind: 'crop', seedPrice: row.buy[0]?.[1] ?? 0 });
  for (const row of animals)
    add(row.harvest, { minutes: row.feedtime, needs: row.feedCost, kind: 'animal', seedPrice: 0 });
  for (const row of products) {
    const kind = row.productId === FEED_MILL ? 'feed' : 'factory';
    add(row.harvest, { minutes: row.productionTime, needs: row.productCost, kind, seedPrice: 0 });
  }
  return all;
}

/** One unit, with such a share of what its seeds have cost. */
export function worth(itemId: number, goods: ReadonlyMap<number, Making>, share = 1): number {
  const { minutes, yields, needs, kind, seedPrice } = goods.get(itemId)!;
  if (kind === 'crop') return Math.max(1, seedPrice * share);
  const used = needs.reduce((sum, [need = 0, count = 0]) => sum + worth(need, goods, share) * count, 0);
  // A feed is worth its time twice over; its grain is cheap.
  return kind === 'feed' ? Math.max(minutes * 2, used) / yields : minutes / 2 + used;
}
