// Factories: mills and workshops, their queues and finished products.

import { type Mill, settle, Work } from '#client/forServer/farm.ts';
import { KnowledgeID } from '#client/forServer/tables.ts';
import { MAX_CLOCK_SKEW_MS, seconds } from '../clock.ts';
import { award, hasRoom, spend } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { quickened } from '../privileges.ts';
import type { Module } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { gainExperience, levelOf } from './experience.ts';
import { FEED_MILL, knowledgeEffect } from './knowledge.ts';
import { buildingAt, cellKey, distinct } from './land.ts';
import { payFor } from './speedUps.ts';
import { goodsIn, PLACES, PRODUCTS } from './tables.ts';

declare global {
  interface AccountSections {
    /** By the factory's cell on the farm. */
    mills: Record<string, Mill>;
  }
}

/** `eTime`: when the product that is to be sped up would be finished, in seconds. */
type Pos = { posX: number; posY: number; eTime?: number } | null;

/** Finished products that a factory can hold. */
const MAX_FINISHED = 5;
const SPEED_UP = 4;
const COLLECT = 5;

const placesOf = (id: number) => PLACES.filter(({ productId }) => productId === id);
const productOf = (id: number, product: number) =>
  PRODUCTS.find(({ productId, productType }) => productId === id && productType === product);

const bringUpToDate = (player: Player, mill: Mill, ahead = 0): boolean =>
  settle(mill, seconds(player.server.clock.now()), seconds(ahead));

/** Undefined if there is no such factory or it is under construction. `ahead`: how far the client's clock may be ahead. */
function millOf(player: Player, id: number, pos: Pos, ahead = 0): Mill | undefined {
  const building = pos && buildingAt(player, pos.posX, pos.posY, id);
  if (!building || building.work || placesOf(id).length === 0) return undefined;
  const mills = player.data('mills');
  const slots = placesOf(id).filter(({ currency }) => currency.length === 0).length;
  const mill = (mills[cellKey(building.m, building.n)] ??= { slots, room: MAX_FINISHED, orders: [], store: [] });
  bringUpToDate(player, mill, ahead);
  return mill;
}

function record(id: number, pos: NonNullable<Pos>, { slots, room, orders, store }: Mill) {
  return {
    factoryId: id,
    pos,
    storageUp: room,
    fInfo: store.map(({ place, product }) => ({ posIndex: place, productId: product })),
    pInfo: Array.from({ length: slots }, (_, i) => {
      const order = orders[i];
      const state = !order ? 0 : order.end > 0 ? 2 : 1;
      const { product = 0, end = 0, seconds: needTime = 0 } = order ?? {};
      return { posIndex: i + 1, productId: product, state, eTime: end, needTime };
    }),
  };
}

export const factoriesOf = (player: Player) =>
  player.data('land').buildings.flatMap(({ id, m, n, stored }) => {
    const pos = { posX: m, posY: n };
    const mill = stored ? undefined : millOf(player, id, pos);
    return mill ? [{ ...pos, factoryInfo: record(id, pos, mill) }] : [];
  });

/** Moves the factory's queue and products to its new cell. */
export function moveMill(player: Player, from: string, to: string): void {
  const mills = player.data('mills');
  const mill = mills[from];
  delete mills[from];
  if (mill) mills[to] = mill;
}

function order(player: Player, id: number, pos: Pos, product: number): number {
  const mill = millOf(player, id, pos);
  const row = productOf(id, product);
  if (!mill) return 1;
  if (!row) return 3;
  if (mill.orders.length >= mill.slots) return 2;
  if (levelOf(player) < row.needLevel) return 4;
  if (!spend(player, goodsIn(row.productCost))) return 5;
  const learned = id === FEED_MILL ? knowledgeEffect(player, KnowledgeID.FabricateKnowledge) : 0;
  const time = quickened(player, Work.Production, row.productionTime * 60, learned);
  mill.orders.push({ product, seconds: time, end: 0 });
  bringUpToDate(player, mill);
  return 0;
}

/** Puts a product into the warehouse. False if there is no room. */
function deliver(player: Player, row: (typeof PRODUCTS)[number]): boolean {
  const goods = goodsIn(row.harvest);
  if (!hasRoom(player, goods)) return false;
  award(player, goods);
  gainExperience(player, row.manorExp);
  done(player, Deed.Produce, row.productType);
  done(player, Deed.Make, row.productType, goods[0]?.num);
  return true;
}

function collect(player: Player, id: number, mill: Mill, place: number): number {
  const thing = mill.store.find((one) => one.place === place);
  const row = thing && productOf(id, thing.product);
  if (!row) return 1;
  if (!deliver(player, row)) return 3;
  mill.store = mill.store.filter((one) => one !== thing);
  bringUpToDate(player, mill);
  return 0;
}

/**
 * Finishes the first product at once for gold bars and delivers it. If it has finished meanwhile, nothing is charged for the
 * next one.
 */
function speedUp(player: Player, id: number, mill: Mill, pos: Pos): number {
  const [head] = mill.orders;
  const now = seconds(player.server.clock.now());
  if (!head || head.end === 0 || head.end > (pos?.eTime || Infinity)) return 2;
  if (!payFor(player, (head.end - now) * 1000)) return 5;
  const row = productOf(id, head.product);
  if (row && deliver(player, row)) mill.orders.shift();
  else head.end = now;
  bringUpToDate(player, mill);
  return 0;
}

export const factories: Module = (server) => {
  server.keep('mills', () => ({}));

  server.on('manage_factory_cmd', {
    C2S_FACTORY_HALL(player, { factoryId, pos }) {
      const mill = millOf(player, factoryId, pos);
      const answer = mill ? { factoryInfo: record(factoryId, pos!, mill) } : { errCode: 1 };
      return say('manage_factory_cmd', 'S2C_FACTORY_HALL', answer);
    },

    C2S_FACTORY_PRODUCE(player, { factoryId, pos }) {
      const mill = millOf(player, factoryId, pos);
      const next = placesOf(factoryId)[mill?.slots ?? Infinity];
      if (!mill || !next) return say('manage_factory_cmd', 'S2C_FACTORY_PRODUCE', { errCode: 1 });
      if (!spend(player, goodsIn(next.currency)))
        return say('manage_factory_cmd', 'S2C_FACTORY_PRODUCE', { errCode: 2 });
      mill.slots++;
      return say('manage_factory_cmd', 'S2C_FACTORY_PRODUCE', {});
    },

    C2S_FACTORY_FORAGE(player, { factoryId, pos, productId }) {
      const errCode = order(player, factoryId, pos, productId);
      const mill = errCode === 0 ? millOf(player, factoryId, pos) : undefined;
      const fInfo = mill && record(factoryId, pos!, mill).pInfo[mill.orders.length - 1];
      return say('manage_factory_cmd', 'S2C_FACTORY_FORAGE', { errCode, ...(fInfo && { fInfo }) });
    },

    C2S_FACTORY_SPEED(player, { factoryId, pos }) {
      const mill = millOf(player, factoryId, pos);
      const errCode = mill ? speedUp(player, factoryId, mill, pos) : 1;
      return say('manage_factory_cmd', 'S2C_FACTORY_SPEED', { errCode });
    },

    C2S_FACTORY_HARVEST(player, { factoryId, pos, posIndex }) {
      const mill = millOf(player, factoryId, pos, MAX_CLOCK_SKEW_MS);
      const errCode = mill ? collect(player, factoryId, mill, posIndex) : 1;
      return say('manage_factory_cmd', 'S2C_FACTORY_HARVEST', { errCode });
    },

    C2S_FACTORYS_OPERATION(player, { operationType, factorys }) {
      const changed: ReturnType<typeof record>[] = [];
      let refusal = operationType === COLLECT ? 5 : 1;
      const named = factorys.flatMap(({ factoryId, poss, freePos }) =>
        [...poss, ...freePos].map((pos) => ({ factoryId, pos })),
      );
      for (const { factoryId, pos } of distinct(named)) {
        const mill = millOf(player, factoryId, pos, operationType === COLLECT ? MAX_CLOCK_SKEW_MS : 0);
        if (!mill) continue;
        const codes =
          operationType === COLLECT
            ? mill.store.map(({ place }) => collect(player, factoryId, mill, place))
            : operationType === SPEED_UP
              ? [speedUp(player, factoryId, mill, pos)]
              : [];
        if (codes.includes(0)) changed.push(record(factoryId, pos, mill));
        if (codes.includes(3)) refusal = 4;
        if (codes.includes(5)) refusal = 3;
      }
      const errCode = changed.length > 0 ? 0 : refusal;
      return say('manage_factory_cmd', 'S2C_FACTORYS_OPERATION', { errCode, operationType, factoryInfo: changed });
    },
  });
};
