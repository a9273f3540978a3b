// The farm's rules, read from the config tables.

import animals from '#assets/gameJson-assets/configs/cfg_animalBreeding.json' with { type: 'json' };
import troughs from '#assets/gameJson-assets/configs/cfg_animalBuy.json' with { type: 'json' };
import buildings from '#assets/gameJson-assets/configs/cfg_building.json' with { type: 'json' };
import formation from '#assets/gameJson-assets/configs/cfg_formation.json' with { type: 'json' };
import items from '#assets/gameJson-assets/configs/cfg_item.json' with { type: 'json' };
import places from '#assets/gameJson-assets/configs/cfg_ManorFacPos.json' with { type: 'json' };
import products from '#assets/gameJson-assets/configs/cfg_ManorFactory.json' with { type: 'json' };
import levels from '#assets/gameJson-assets/configs/cfg_manorLevel.json' with { type: 'json' };
import rules from '#assets/gameJson-assets/configs/cfg_miscellaneous.json' with { type: 'json' };
import crops from '#assets/gameJson-assets/configs/cfg_plant.json' with { type: 'json' };
import plots from '#assets/gameJson-assets/configs/cfg_sceneExpansion.json' with { type: 'json' };
import skins from '#assets/gameJson-assets/configs/cfg_skin.json' with { type: 'json' };
import stationLevels from '#assets/gameJson-assets/configs/cfg_StationLvConf.json' with { type: 'json' };
import orderDays from '#assets/gameJson-assets/configs/cfg_StationOrderDay.json' with { type: 'json' };
import stores from '#assets/gameJson-assets/configs/cfg_warehouseGrow.json' with { type: 'json' };
import valley from '#assets/gameJson-assets/configs/defaultTerrain.json' with { type: 'json' };
import { GoodKind } from '#protocol/numbers.ts';
import type { Item } from '#protocol/webApi.ts';
import { MINUTE_MS } from '../clock.ts';

const by = <R, K extends keyof R>(rows: readonly R[], key: K): ReadonlyMap<R[K], R> =>
  new Map(rows.map((row) => [row[key], row]));

export const BUILDINGS = by(buildings, 'type');
export const CROPS = by(crops, 'plantType');
export const PLOTS = by(plots, 'id');
export const STORES = by(stores, 'Level');
export const LEVELS = levels;
export const ITEMS = by(items, 'itemId');
export const STATIONS = by(stationLevels, 'Stationlevel');
/** Rewards for the number of orders delivered in a day. */
export const ORDER_DAYS = by(orderDays, 'id');
/** Factories and what they make. */
export const PLACES = places;
export const PRODUCTS = products;
/** By the barn that they live in. */
export const ANIMALS = by(animals, 'animalType');
export const TROUGHS = troughs;
export const [RULES] = rules as [(typeof rules)[0]];

/** Goods that take room in the warehouse. */
export const STORED = new Set(items.filter(({ storageType }) => storageType > 0).map(({ itemId }) => itemId));

/**
 * Whether an item is available at a level. Building materials and tools always are, crops and products from the level that
 * unlocks them, animal products once their barn can be built.
 */
const ALWAYS = [14_000, 15_000] as const;
export function openedAt(level: number): (item: number) => boolean {
  const opened = new Set(levels.slice(0, level).flatMap(({ unlockitem }) => unlockitem as number[]));
  for (const { animalType, harvest } of animals)
    if (stepOf(animalType, 1)!.needManorLv <= level) for (const { id } of goodsIn(harvest)) opened.add(id);
  return (item) => opened.has(item) || (item > ALWAYS[0] && item < ALWAYS[1]);
}

/** The price for skipping this many milliseconds. */
export function priceOfTime(ms: number): Item[] {
  const { accelerationTime, acceleratedGold } = RULES;
  const [id = 0, amount = 1] = acceleratedGold;
  return [{ id, num: Math.ceil(Math.max(0, ms) / MINUTE_MS / accelerationTime) * amount }];
}

/** The requirements for the n-th building of a type, or the n-th plot of land. */
export const stepOf = (building: number | 'land', count: number) =>
  formation.find(
    ({ type, buildingId, cntRange: [from = 0, to = 0] }) =>
      (building === 'land' ? type === 2 : type === 1 && buildingId === building) && from <= count && count <= to,
  );

/** Converts a price or reward from a config table. */
export const goodsIn = (list: readonly (readonly number[])[]): Item[] => list.map(([id = 0, num = 0]) => ({ id, num }));

/** Prices of the skins for the farmer, the house and animals that are also sold. */
export const SKIN_PRICES: ReadonlyMap<number, Item[]> = new Map(
  skins.filter(({ consume }) => consume.length > 0).map(({ id, consume }) => [id, goodsIn(consume as number[][])]),
);

/** Converts goods to the form that some reward messages use. */
export const inReward = (goods: readonly Item[]) => goods.map(({ id, num }) => ({ id, num, type: GoodKind.Item }));

/** Whether the cell belongs to the lake, where nothing can be built. The player may have changed the ground since. */
export const isLake = (m: number, n: number): boolean => valley.rows[m - valley.m]?.[n - valley.n] === '~';
