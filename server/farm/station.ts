// The cargo station: customers order what the farm can make, and pay more than the warehouse's price.

import type { MessageFields } from '../../client/protocol/messages.ts';
import type { Item } from '../../client/protocol/webApi.ts';
import { BuildingID } from '../../client/src/generated/BuildingConfigTable/BuildingID.ts';
import { dayOf, isOver, timeIn } from '../clock.ts';
import { award, hasRoom, onWire, spend, unpacked } from '../goods.ts';
import { BEANS, EXPERIENCE, PAPER_MONEY, REPUTATION } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { giveReward, levelOf } from './experience.ts';
import { builtOn, isBuilt } from './land.ts';
import { payFor } from './speedUps.ts';
import { ANIMALS, CROPS, goodsIn, ITEMS, LEVELS, ORDER_DAYS, PLACES, PRODUCTS, STATIONS } from './tables.ts';
import { makings, worth } from './worth.ts';

interface Order {
  id: number;
  needs: Item[];
  pay: Item[];
  /** Milliseconds, at a whole second as clients count them: until then nobody may fill it. */
  from: number;
}

declare global {
  interface AccountSections {
    /** `last`: the number of the newest order. Delivered orders, videos and day rewards taken are those of the day. */
    station: { orders: Order[]; last: number; day: number; delivered: number; videos: number; taken: number[] };
  }
}

const ORDERS = 5;
const WAIT = 600_000;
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

/** Everything that the farm can make from the seed on; its animals eat the feed themselves. */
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

const MOST_KINDS = 5;
const MOST_OF_A_KIND = 20;
/** Nobody fills a factory more than twice for one customer, however small the work is. */
const MOST_OF_A_FACTORY = 6;
const FACTORIES = new Set(PLACES.map(({ productId }) => productId));
/** Units of work, as the gold value of goods counts them. */
const workAt = (level: number): number => 4 + level;

function newOrder(player: Player, from = 0): Order {
  const { random } = player.server;
  const station = player.data('station');
  const level = levelOf(player);
  const goods = goodsOf(player);
  const kinds = 1 + Math.floor(random() * Math.min(goods.length, 2 + Math.floor(level / 10), MOST_KINDS));
  const share = (workAt(level) * (0.7 + 0.6 * random())) / kinds;
  const needs = Array.from({ length: kinds }, (): Item => {
    const [id = 0] = goods.splice(Math.floor(random() * goods.length), 1);
    const count = Math.round(share / (ITEMS.get(id)?.goldValue ?? 1));
    const most = FACTORIES.has(MAKINGS.get(id)!.building) ? MOST_OF_A_FACTORY : MOST_OF_A_KIND;
    return { id, num: Math.min(most, Math.max(1, count)) };
  });
  return { id: ++station.last, needs, pay: payment(needs, level), from };
}

const GOODS = makings({ plants: [...CROPS.values()], animals: [...ANIMALS.values()], products: PRODUCTS });
/** Of what the goods have cost. */
export const MARK_UP = 1.4;

/** With so many of the usual size a farmer reaches the next level, however much that takes. */
const ORDERS_A_LEVEL = 120;

function payment(needs: readonly Item[], level: number): Item[] {
  const sum = (of: (item: number) => number): number => needs.reduce((all, { id, num }) => all + of(id) * num, 0);
  const sold = sum((id) => ITEMS.get(id)?.sell ?? 0);
  const size = sum((id) => ITEMS.get(id)?.goldValue ?? 0) / workAt(level);
  const step = LEVELS[level - 1]!.needExp / ORDERS_A_LEVEL;
  return [
    { id: PAPER_MONEY, num: Math.ceil(MARK_UP * sum((id) => worth(id, GOODS))) },
    { id: EXPERIENCE, num: Math.max(1, Math.round(Math.max(sold * 0.3, size * step))) },
    { id: REPUTATION, num: needs.length },
    { id: BEANS, num: Math.round(sold * 2.85) * 100 },
  ];
}

// ---- the board

function boardOf(player: Player): AccountSections['station'] {
  const station = player.data('station');
  const day = dayOf(player.server.clock.now());
  if (station.day !== day) Object.assign(station, { day, delivered: 0, videos: 0, taken: [] });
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

/** Nothing as long as there is no station. */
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

/** The next order takes the place of one that is delivered at once, and of one that is discarded after a while. */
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
  const next = newOrder(player, type === Handle.Discard ? timeIn(player.server.clock, WAIT) : 0);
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
  if (station.taken.includes(id)) return { errCode: 2 };
  if (station.delivered < row.dailyOrders) return { errCode: 3 };
  const reward = unpacked(player, goodsIn(row.reward));
  if (!hasRoom(player, reward)) return { errCode: 4 };
  station.taken.push(id);
  award(player, reward);
  return { id, reward: onWire(reward) };
}

export const station: Module = (server) => {
  server.keep('station', () => ({ orders: [], last: 0, day: 0, delivered: 0, videos: 0, taken: [] }));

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
    // One level and one truck do for everybody.
    C2S_STATION_UPLEVEL: () => say('station_cmd', 'S2C_STATION_UPLEVEL', { errCode: 3 }),
    C2S_BUY_TRUCK: () => say('station_cmd', 'S2C_BUY_TRUCK', { errCode: 3 }),
  });
};
