// What is growing or being made on the farm, and how to speed it up: fields, animals and factories.

import { farm } from '#client/core/data/farm.ts';
import type { ItemPair } from '#client/framework/config/ConfigType.ts';
import { arrayUtils } from '#client/framework/shared/array-utils.ts';
import { ok, type Result } from '#client/framework/shared/task/result.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { claim } from '#client/src/net/ask.ts';
import { animalBreedingConfigTable } from '../../generated/AnimalBreedingConfigTable/AnimalBreedingConfigTable.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { manorFactoryConfigTable } from '../../generated/ManorFactoryConfigTable/ManorFactoryConfigTable.ts';
import { plantConfigTable } from '../../generated/PlantConfigTable/PlantConfigTable.ts';
import { AnimalState, type BatchBarn, manorFarm } from '../core/animal/ManorFarm.ts';
import { manorFeedMill } from '../core/factory/ManorFeedMill.ts';
import { SpeedType } from '../core/freeSpeed/ManorFreeSpeed.ts';
import { IsoVec } from '../core/map/common/IsometricUtils.ts';
import { FarmlandBuilding, FarmlandType } from '../core/map/mods/building/src/farmland/FarmlandBuilding.ts';
import { harvestAll } from '../core/map/mods/building/view/farmland/harvestAll.ts';
import type { ManorMapItem } from '../core/map/src/ManorMapItem.ts';
import { showHarvest } from '../hint/Hint.ts';

/** A field, an animal or a factory that is working. */
export interface Producer {
  /** The id of a seed, of an animal's building, or of a factory's product. */
  product: number;
  building: number;
  pos: { posX: number; posY: number };
  /** An animal's trough. */
  place: number;
  /** Server time in seconds. */
  endTime: number;
}

interface Harvest {
  harvest: readonly ItemPair[];
  manorExp: number;
}

interface Work {
  name: string;
  producers(): Producer[];
  /** What one producer yields. */
  harvest(product: number): Harvest | undefined;
  /** Free speed-ups left. */
  free(product: number): number;
  speedUp(free: readonly Producer[], paid: readonly Producer[]): Promise<Result<unknown, string>>;
}

const DONE = '加速完成';
const itemsOf = (...types: readonly number[]): ManorMapItem[] =>
  types.flatMap((type) => farm.map?.getItemsByType(type) ?? []);
const posOf = ({ isoRect: { mMin, nMin } }: ManorMapItem) => ({ posX: mMin, posY: nMin });
const left = (kind: SpeedType, index: number, allowed = 0): number =>
  Math.max(0, allowed - (farm.player?.manorFreeSpeed.getUseCntByType(kind, index) ?? 0));

const fields: Work = {
  name: '种植',
  producers: () =>
    (itemsOf(BuildingID.Farmland) as FarmlandBuilding[]).flatMap((field) => {
      const { nowPlant, nowState, type } = field;
      if (!nowPlant || nowState !== FarmlandType.Planting) return [];
      return [{ product: nowPlant.seedId, building: type, pos: posOf(field), place: 0, endTime: nowPlant.endTime }];
    }),
  harvest: (seed) => plantConfigTable.get(seed),
  free: (seed) => left(SpeedType.Plant, seed, plantConfigTable.get(seed)?.freeAcceleration),
  async speedUp(free, paid) {
    const poss = { freePoss: free.map(({ pos }) => pos), poss: paid.map(({ pos }) => pos) };
    const refusals = { 1: '无可加速土地', 2: '加速物品不足' };
    const names = ['C2S_PLANTS_SPEED', 'S2C_PLANTS_SPEED'] as const;
    const done = await claim('manage_plant_cmd', names, poss, refusals);
    if (!done.ok) return done;
    for (const { pos } of done.value.farmlands) {
      const field = pos && farm.map?.getItemByIsoPoint(new IsoVec(pos.posX, pos.posY));
      if (field instanceof FarmlandBuilding) field.speedTo(0);
    }
    toast.show(DONE);
    void harvestAll();
    return ok(null);
  },
};

const animals: Work = {
  name: '喂养',
  producers: () =>
    itemsOf(BuildingID.ChickenFarm, BuildingID.DairyFarm, BuildingID.SheepFarm).flatMap((item) =>
      manorFarm
        .get(posOf(item))
        .filter(({ state }) => state === AnimalState.EAT)
        .map(({ pos, endTime }) => ({
          product: item.type,
          building: item.type,
          pos: posOf(item),
          place: pos,
          endTime,
        })),
    ),
  harvest: (building) => animalBreedingConfigTable.get(building),
  free: (building) => left(SpeedType.Farm, building, animalBreedingConfigTable.get(building)?.freeAcceleration),
  async speedUp(free, paid) {
    const barns = new Map<string, BatchBarn>();
    const barnOf = ({ building, pos }: Producer): BatchBarn => {
      const key = `${pos.posX},${pos.posY}`;
      const barn = barns.get(key) ?? { buildId: building, pos, freeIndex: [], notFreeIndex: [] };
      barns.set(key, barn);
      return barn;
    };
    for (const one of free) barnOf(one).freeIndex.push(one.place);
    for (const one of paid) barnOf(one).notFreeIndex.push(one.place);
    const done = await manorFarm.commandBatch(4, [...barns.values()]);
    if (!done.ok) return done;
    toast.show(DONE);
    void collect([...barns.values()]);
    return done;
  },
};

async function collect(barns: readonly BatchBarn[]): Promise<void> {
  const ready = barns.flatMap(({ buildId, pos }) =>
    manorFarm
      .get(pos)
      .filter(({ state }) => state === AnimalState.PRODUCE_FINISH)
      .map((animal) => ({ product: buildId, pos, place: animal.pos })),
  );
  const collected = await manorFarm.commandBatch(5, barns);
  if (!collected.ok) {
    toast.show(collected.err);
    return;
  }
  // Animals keep products that don't fit into the warehouse.
  const isEmptied = ({ pos, place }: (typeof ready)[number]): boolean =>
    manorFarm.get(pos).some((animal) => animal.pos === place && animal.state === AnimalState.HUNGER);
  await showGoods(animals, ready.filter(isEmptied));
}

const INTERVAL_MS = 200;

/** Products fly into the warehouse, and their experience to the farmer's level. */
async function showGoods(work: Work, producers: readonly Pick<Producer, 'product'>[]): Promise<void> {
  for (const [product, group] of arrayUtils.group(producers, (one) => one.product)) {
    const { harvest: [[id, count] = [0, 0]] = [], manorExp = 0 } = work.harvest(product) ?? {};
    const all = { harvest: [[id, count * group.length]], manorExp: manorExp * group.length };
    showHarvest(all, ui.stage.toWorld());
    // All start at the same point, so start them one after the other.
    await sleep(INTERVAL_MS);
  }
}

const FACTORIES = (): number[] => [...new Set([...manorFactoryConfigTable.datas.values()].map((row) => row.productId))];

const storedIn = ({ pos }: Producer): number | undefined => manorFeedMill.get(pos)?.store.length;

const factories: Work = {
  name: '工厂',
  producers: () =>
    itemsOf(...FACTORIES()).flatMap((item) => {
      const head = manorFeedMill.get(posOf(item))?.orders[0];
      if (!head?.end) return [];
      return [{ product: head.product, building: item.type, pos: posOf(item), place: 1, endTime: head.end }];
    }),
  harvest: (product) => manorFactoryConfigTable.getProductFormId(product) ?? undefined,
  free: () => 0,
  async speedUp(_free, paid) {
    const kinds = arrayUtils.group(paid, ({ building }) => building);
    const factorys = [...kinds].map(([factoryId, group]) => ({
      factoryId,
      poss: group.map(({ pos, endTime: eTime }) => ({ ...pos, eTime })),
    }));
    const storedBefore = new Map(paid.map((one) => [one, storedIn(one)]));
    const done = await manorFeedMill.speedUpAll(factorys);
    if (!done.ok) return done;
    toast.show('本轮生产加速完成');
    // Products that don't fit into the warehouse stay in the factory.
    void showGoods(
      factories,
      paid.filter((one) => storedIn(one) === storedBefore.get(one)),
    );
    return done;
  },
};

export const WORKS: readonly Work[] = [fields, animals, factories];
