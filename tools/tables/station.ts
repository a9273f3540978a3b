// Generates the orders of the cargo station. Their size depends on the farm's level, and some contain only crops.

import type { ItemPair } from '#client/framework/config/ConfigType.ts';
import type { ConfigRows } from '#client/src/generated/configTypes.ts';
import { seeded } from '#server/random.ts';
import { type Making, worth } from './item.ts';

type Order = ConfigRows['cfg_StationOrderConf'];

/** Size of each order in a level, relative to the normal size. */
const SIZES = [1.3, 0.7, 1, 0.85, 1.15, 0.9, 1.1, 1];
const OF_CROPS = 2;
const MOST_KINDS = 5;
const MOST_OF_A_KIND = 20;
/** Factory goods are limited, so that no order needs more than two batches. */
const MOST_OF_A_FACTORY = 6;
/** Factor on the production cost of the goods. */
export const MARK_UP = 1.4;
/** Number of normal orders that a farmer needs to reach the next level. */
const ORDERS_A_LEVEL = 105;
const [BEANS, PAPER_MONEY, EXPERIENCE, REPUTATION] = [50, 10_000, 10_001, 10_006];

interface Sources {
  goods: ReadonlyMap<number, Making>;
  items: readonly ConfigRows['cfg_item'][];
  levels: readonly ConfigRows['cfg_manorLevel'][];
  bands: readonly ConfigRows['cfg_formation'][];
}

/** The level from which a farm can make each kind of goods. */
function openings({ goods, bands }: Sources): Map<number, number> {
  const builtFrom = (building: number): number =>
    bands.find(({ type, buildingId }) => type === 1 && buildingId === building)?.needManorLv ?? 1;
  const levelOf = (item: number): number => {
    const { building, level, needs } = goods.get(item)!;
    return Math.max(level, builtFrom(building), ...needs.map(([need]) => levelOf(need)));
  };
  return new Map([...goods.keys()].map((item) => [item, levelOf(item)]));
}

/** Size of a normal order, in the unit of `goldValue`. */
const workAt = (level: number): number => 4 + level;

export function orders(sources: Sources): Order[] {
  const { goods, items, levels } = sources;
  const from = openings(sources);
  const rows = new Map(items.map((row) => [row.itemId, row]));
  // Feed isn't ordered; the animals need it.
  const wanted = [...goods].filter(([, { kind }]) => kind !== 'feed');

  const needsOf = (level: number, at: number): ItemPair[] => {
    const random = seeded(level * SIZES.length + at);
    const open = wanted.filter(([item, { kind }]) => from.get(item)! <= level && (at >= OF_CROPS || kind === 'crop'));
    const most = Math.min(open.length, 2 + Math.floor(level / 10), MOST_KINDS);
    const kinds = at === 0 ? 1 : 1 + Math.floor(random() * most);
    return Array.from({ length: kinds }, (): ItemPair => {
      const [[item, { kind }]] = open.splice(Math.floor(random() * open.length), 1) as [(typeof open)[0]];
      const count = Math.round((workAt(level) * SIZES[at]!) / kinds / rows.get(item)!.goldValue);
      return [item, Math.min(kind === 'factory' ? MOST_OF_A_FACTORY : MOST_OF_A_KIND, Math.max(1, count))];
    });
  };

  const payFor = (needs: readonly ItemPair[], level: number): ItemPair[] => {
    const sum = (of: (item: number) => number): number => needs.reduce((all, [item, num]) => all + of(item) * num, 0);
    const sold = sum((item) => rows.get(item)!.sell);
    const size = sum((item) => rows.get(item)!.goldValue) / workAt(level);
    const step = levels[level - 1]!.needExp / ORDERS_A_LEVEL;
    return [
      [PAPER_MONEY, Math.ceil(MARK_UP * sum((item) => worth(item, goods, 1)))],
      [EXPERIENCE, Math.max(1, Math.round(Math.max(sold * 0.3, size * step)))],
      [REPUTATION, needs.length],
      [BEANS, Math.round(sold * 2.85) * 100],
    ];
  };

  return levels.flatMap(({ level }) =>
    SIZES.map((_, at): Order => {
      const OrderItem = needsOf(level, at);
      const OrderId = (level - 1) * SIZES.length + at + 1;
      const OrderReward = payFor(OrderItem, level);
      return { OrderId, OrderQulity: level, Weight: at < OF_CROPS ? 50 : 100, useTime: -1, OrderItem, OrderReward };
    }),
  );
}
