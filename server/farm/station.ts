// The cargo station: customers order goods that the farm can make and pay more than the warehouse.

import { BuildingID } from '#client/forServer/tables.ts';
import type { MessageFields } from '#protocol/messages.ts';
import type { Item } from '#protocol/webApi.ts';
import { dayOf, isOver, timeIn } from '../clock.ts';
import { rowsOf } from '../configs.ts';
import { award, hasRoom, onWire, spend, unpacked } from '../goods.ts';
import { sendRest } from '../mail/box.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { giveReward, levelOf } from './experience.ts';
import { builtOn, isBuilt } from './land.ts';
import { payFor } from './speedUps.ts';
import { ANIMALS, CROPS, goodsIn, ORDER_DAYS, PRODUCTS, STATIONS } from './tables.ts';

interface Order {
  id: number;
  needs: Item[];
  pay: Item[];
  /** When the order can be filled, in milliseconds; a whole second, as the client counts. */
  from: number;
}

declare global {
  interface AccountSections {
    /**
     * `last`: the number of the newest order. `delivered`, `videos`, `taken`: orders, videos and claimed rewards of `day`.
     */
    station: { orders: Order[]; last: number; day: number; delivered: number; videos: number; taken: number[] };
  }
}

const ORDERS = 5;
const NEW_ORDER_MS = 600_000;
const VIDEOS_A_DAY = 5;
const LEVEL = 1;
const TRUCKS = [0, 1, 1];
const enum Handle {
  Deliver = 3,
  Discard,
}
const enum Status {
  Standby = 1,
  Refresh = 4,
}
const enum Count {
  Delivered = 1,
  Videos = 3,
}

// ---- what customers ask for

interface Making {
  building: number;
  level: number;
  needs: readonly (readonly number[])[];
}
const MAKINGS = new Map<number, Making>(
  [
    ...[...CROPS.values()].map((row) => ({ ...row, building: BuildingID.Farmland, needs: [] })),
    ...[...ANIMALS.values()].map((row) => ({
      ...row,
      building: row.animalType,
      needLevel: 1,
      needs: row.feedCost,
    })),
    ...PRODUCTS.map((row) => ({ ...row, building: row.productId, needs: row.productCost })),
  ].map(({ harvest: [[good = 0] = []], building, needLevel: level, needs }) => [good, { building, level, needs }]),
);

/** Goods that the farm can make itself. Animal feed is left out, as the farm needs it. */
function goodsOf(player: Player): number[] {
  const level = levelOf(player);
  const standing = new Set(builtOn(player).map(({ id }) => id));
  const canMake = (item: number): boolean => {
    const making = MAKINGS.get(item);
    return (
      making !== undefined &&
      making.level <= level &&
      standing.has(making.building) &&
      making.needs.every(([need = 0]) => canMake(need))
    );
  };
  const [wheat = 0] = MAKINGS.keys();
  const goods = [...MAKINGS.keys()].filter(
    (item) => MAKINGS.get(item)!.building !== BuildingID.FeedFactory && canMake(item),
  );
  return goods.length > 0 ? goods : [wheat];
}

const CATALOGUE = rowsOf('cfg_StationOrderConf');
/** Only orders of at least this share of the highest possible level are offered; others are too small. */
const MIN_LEVEL_SHARE = 0.85;

/**
 * An order of the right size for the player's level, or the nearest that the farm can make. It differs from those on the
 * board if possible.
 */
function newOrder(player: Player, from = 0): Order {
  const station = player.data('station');
  const level = levelOf(player);
  const goods = new Set(goodsOf(player));
  const able = CATALOGUE.filter((row) => row.OrderQulity <= level && row.OrderItem.every(([item]) => goods.has(item)));
  const nearest = able.filter(({ OrderQulity }) => OrderQulity >= MIN_LEVEL_SHARE * able.at(-1)!.OrderQulity);
  const known = new Set(station.orders.map(({ needs }) => JSON.stringify(needs)));
  const fresh = nearest.filter(({ OrderItem }) => !known.has(JSON.stringify(goodsIn(OrderItem))));
  const { OrderItem, OrderReward } = pick(player, fresh.length > 0 ? fresh : nearest);
  return { id: ++station.last, needs: goodsIn(OrderItem), pay: goodsIn(OrderReward), from };
}

function pick(player: Player, list: typeof CATALOGUE): (typeof CATALOGUE)[number] {
  let place = player.server.random() * list.reduce((sum, { Weight }) => sum + Weight, 0);
  return list.find(({ Weight }) => (place -= Weight) < 0) ?? list.at(-1)!;
}

// ---- the board

/** Whether a reward for the number of delivered orders can be claimed. */
const isDue = ({ delivered, taken }: AccountSections['station'], id: number): boolean =>
  delivered >= ORDER_DAYS.get(id)!.dailyOrders && !taken.includes(id);

/** The section with today's counts. Unclaimed rewards of earlier days are sent by mail. */
function ofToday(player: Player): AccountSections['station'] {
  const station = player.data('station');
  const day = dayOf(player.server.clock.now());
  if (station.day === day) return station;
  const due = [...ORDER_DAYS.values()].filter(({ id }) => isDue(station, id));
  const goods = due.flatMap(({ reward }) => goodsIn(reward));
  sendRest(player, '订单奖励', '您完成货栈订单的奖励还没有领取', goods);
  return Object.assign(station, { day, delivered: 0, videos: 0, taken: [] });
}

function boardOf(player: Player): AccountSections['station'] {
  const station = ofToday(player);
  while (station.orders.length < ORDERS) station.orders.push(newOrder(player));
  return station;
}

function record(player: Player, { id, needs, pay, from }: Order) {
  const left = Math.ceil((from - player.server.clock.now()) / 1000);
  return {
    id,
    status: left > 0 ? Status.Refresh : Status.Standby,
    needItems: onWire(needs),
    rewards: onWire(pay),
    ingTime: Math.max(0, left),
  };
}

type Info = MessageFields<'station_cmd', 'S2C_STATION_MAIN_INFO'>['stationInfo'];

/** Empty until the station is built. */
export function stationOf(player: Player): Info {
  if (!isBuilt(player, BuildingID.Goods)) return null;
  const { orders, delivered, videos, taken } = boardOf(player);
  return {
    orders: orders.map((order) => record(player, order)),
    countInfo: [
      { id: Count.Delivered, vals: [delivered] },
      { id: Count.Videos, vals: [videos, VIDEOS_A_DAY] },
    ],
    trucks: TRUCKS,
    stationLv: LEVEL,
    staDayReward: taken,
  };
}

/** Delivers or discards an order. A new one replaces it: at once after a delivery, after a while otherwise. */
function handle(player: Player, id: number, type: number) {
  const station = boardOf(player);
  const at = station.orders.findIndex((order) => order.id === id);
  const order = station.orders[at];
  if (!order || !stationOf(player)) return { errCode: 3 };
  if (!isOver(player.server.clock, order.from)) return { errCode: 4 };
  if (type !== Handle.Deliver && type !== Handle.Discard) return { errCode: 5 };
  if (type === Handle.Deliver) {
    const errCode = deliver(player, order);
    if (errCode !== 0) return { errCode };
  }
  const next = newOrder(player, type === Handle.Discard ? timeIn(player.server.clock, NEW_ORDER_MS) : 0);
  station.orders[at] = next;
  return { orderInfo: record(player, next) };
}

function deliver(player: Player, { needs, pay }: Order): number {
  const station = player.data('station');
  const limit = STATIONS.get(LEVEL)?.DayFinshorderUp ?? -1;
  if (limit >= 0 && station.delivered >= limit) return 6;
  if (!spend(player, needs)) return 2;
  station.delivered++;
  giveReward(player, pay);
  done(player, Deed.Order);
  return 0;
}

function hurry(player: Player, id: number, isVideo: boolean) {
  const station = boardOf(player);
  const order = station.orders.find((one) => one.id === id);
  if (!order) return { errCode: 3 };
  const left = order.from - timeIn(player.server.clock);
  if (left <= 0) return { errCode: 2 };
  if (isVideo && station.videos >= VIDEOS_A_DAY) return { errCode: 4 };
  if (isVideo) station.videos++;
  else if (!payFor(player, left)) return { errCode: 1 };
  order.from = 0;
  return { orders: record(player, order) };
}

function dayReward(player: Player, id: number) {
  const station = boardOf(player);
  const row = ORDER_DAYS.get(id);
  if (!row) return { errCode: 1 };
  if (!isDue(station, id)) return { errCode: station.taken.includes(id) ? 2 : 3 };
  const reward = unpacked(player, goodsIn(row.reward));
  if (!hasRoom(player, reward)) return { errCode: 4 };
  station.taken.push(id);
  award(player, reward);
  return { id, reward: onWire(reward) };
}

export const station: Module = (server) => {
  server.keep('station', () => ({ orders: [], last: 0, day: 0, delivered: 0, videos: 0, taken: [] }));
  server.onDay(ofToday);

  server.on('station_cmd', {
    C2S_STATION_MAIN_INFO(player) {
      const stationInfo = stationOf(player);
      return say('station_cmd', 'S2C_STATION_MAIN_INFO', { errCode: stationInfo ? 0 : -1, stationInfo });
    },
    C2S_STATION_ORDER_HANDLE: (player, { id, handleType }) =>
      say('station_cmd', 'S2C_STATION_ORDER_HANDLE', handle(player, id, handleType)),
    C2S_REFRESH_ADDSPEED: (player, { isLookVideo, taskId }) =>
      say('station_cmd', 'S2C_REFRESH_ADDSPEED', hurry(player, taskId, isLookVideo)),
    C2S_GET_DAY_ORDER_REWARD: (player, { id }) => say('station_cmd', 'S2C_RET_DAY_ORDER_REWARD', dayReward(player, id)),
    // The station has only one level, so an upgrade is refused.
    C2S_STATION_UPLEVEL: () => say('station_cmd', 'S2C_STATION_UPLEVEL', { errCode: 3 }),
    C2S_BUY_TRUCK: () => say('station_cmd', 'S2C_BUY_TRUCK', { errCode: 3 }),
  });
};
