// The farm's market: shelves that are restocked every hour, and a merchant who searches for goods on request.

import offers from '#assets/gameJson-assets/configs/cfg_shop.json' with { type: 'json' };
import hires from '#assets/gameJson-assets/configs/cfg_shopEmploy.json' with { type: 'json' };
import seats from '#assets/gameJson-assets/configs/cfg_shopSeat.json' with { type: 'json' };
import { BuildingID } from '#client/forServer/tables.ts';
import { isOver, MINUTE_MS, seconds, timeIn } from '../clock.ts';
import { ofToday } from '../daily/ofToday.ts';
import { award, hasRoom, onWire, spend, unpacked } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { levelOf } from './experience.ts';
import { isBuilt } from './land.ts';
import { goodsIn, openedAt, priceOfTime } from './tables.ts';

interface Offered {
  sid: number;
  buyCnt: number;
}

declare global {
  interface AccountSections {
    /**
     * Times are in milliseconds. `found`: what the merchant offers. `rests`: until when the merchant can't be sent again.
     */
    market: {
      shelves: Offered[];
      restock: number;
      videos: number;
      day: number;
      hired: number;
      rests: number;
      found: Offered[];
    };
  }
}

const RED_POINT = 11;
const OFFERS = new Map(offers.map((row) => [row.shopId, row]));
const FREE_SEATS = seats.filter(({ seatPrice }) => seatPrice.length === 0).length;
const RESTOCK_MS = 60 * MINUTE_MS;
const REST_MS = 30 * MINUTE_MS;
const VIDEOS_A_DAY = 3;
const FOUND = 3;
const SEARCH_COUPON = 14_002;
const enum Source {
  Shelf = 1,
  Merchant = 2,
}
const enum Search {
  Coupon = 1,
  Hired = 2,
}

function pick<T>(player: Player, list: readonly T[]): T {
  return list[Math.floor(player.server.random() * list.length)]!;
}

/** New goods for the shelves, each of another kind as far as possible. */
function stock(player: Player, count: number): Offered[] {
  const isOpen = openedAt(levelOf(player));
  let left = offers.filter(({ groupId }) => isOpen(groupId));
  const all = left;
  return Array.from({ length: count }, () => {
    const { shopId, groupId } = pick(player, left.length > 0 ? left : all);
    left = left.filter((row) => row.groupId !== groupId);
    return { sid: shopId, buyCnt: 0 };
  });
}

function marketOf(player: Player): AccountSections['market'] {
  const market = ofToday(player, 'market', { videos: 0 });
  if (market.restock <= player.server.clock.now()) {
    restock(player);
    tellShelves(player);
  }
  return market;
}

/** Updates the open market screen, which may not know of a restock: another request has caused it, or the reply was lost. */
function tellShelves(player: Player): void {
  const { shops, freeRefreshEndTime } = shelvesInfo(player.data('market'));
  player.push('manage_shop_cmd', 'S2C_PUSH_SHOP_INFO', { shops, freeRefreshEndTime });
}

function restock(player: Player): void {
  const market = player.data('market');
  market.shelves = stock(player, Math.max(FREE_SEATS, market.shelves.length));
  market.restock = timeIn(player.server.clock, RESTOCK_MS);
}

const hireInfo = ({ hired, rests, found }: AccountSections['market']) => ({
  hireEndTime: seconds(hired),
  findCDendTime: seconds(rests),
  items: found,
});
const shelvesInfo = ({ shelves, restock: next, videos }: AccountSections['market']) => ({
  shops: shelves,
  freeRefreshEndTime: seconds(next),
  watchVideoCount: [videos, VIDEOS_A_DAY],
});

/** Error codes: 1 no such goods, 2 sold out, 3 money short, 4 warehouse full. */
function buy(player: Player, sid: number, source: number) {
  const market = marketOf(player);
  const list = source === Source.Merchant ? market.found : market.shelves;
  const wanted = isBuilt(player, BuildingID.Market) ? list.filter((offered) => offered.sid === sid) : [];
  if (wanted.length === 0) {
    tellShelves(player);
    return { errCode: 1 };
  }
  const offered = wanted.find(({ buyCnt }) => buyCnt === 0);
  if (!offered) return { errCode: 2 };
  const { commodity, price } = OFFERS.get(sid)!;
  const reward = unpacked(player, goodsIn(commodity));
  if (!hasRoom(player, reward)) return { errCode: 4 };
  if (!spend(player, goodsIn(price))) return { errCode: 3 };
  award(player, reward);
  done(player, Deed.Market);
  if (source !== Source.Merchant) {
    offered.buyCnt = 1;
    return { reward: onWire(reward) };
  }
  market.found = [];
  market.rests = timeIn(player.server.clock, REST_MS);
  return { findCDendTime: seconds(market.rests), reward: onWire(reward) };
}

/** Error codes: 1 the merchant rests, 2 no coupon, 3 no longer hired, 4 no such goods. */
function search(player: Player, type: number, item: number) {
  const market = marketOf(player);
  if (!isOver(player.server.clock, market.rests)) return { errCode: 1 };
  let left = offers.filter(({ groupId }) => groupId === item);
  if (left.length === 0) return { errCode: 4 };
  if (type === Search.Hired && market.hired <= player.server.clock.now()) return { errCode: 3 };
  if (type !== Search.Hired && !spend(player, [{ id: SEARCH_COUPON, num: 1 }])) return { errCode: 2 };
  market.found = Array.from({ length: Math.min(FOUND, left.length) }, () => {
    const { shopId: sid } = pick(player, left);
    left = left.filter(({ shopId }) => shopId !== sid);
    return { sid, buyCnt: 0 };
  });
  return { items: market.found };
}

/** Restocks the shelves. Before the time is up this takes a video or gold bars. */
function restockNow(player: Player, isEarly: boolean, isVideo: boolean): number {
  const market = player.data('market');
  const left = market.restock - timeIn(player.server.clock);
  if (isVideo) {
    if (marketOf(player).videos >= VIDEOS_A_DAY) return 2;
    market.videos++;
  } else if (!isOver(player.server.clock, market.restock)) {
    if (!isEarly) tellShelves(player);
    if (!isEarly || !spend(player, priceOfTime(left))) return 1;
  }
  restock(player);
  return 0;
}

export const market: Module = (server) => {
  server.keep('market', () => ({ shelves: [], restock: 0, videos: 0, day: 0, hired: 0, rests: 0, found: [] }));
  /** The red point is lit while there are new goods to see. */
  server.redPoints.set(
    RED_POINT,
    (player) => player.data('market').restock <= server.clock.now() && isBuilt(player, BuildingID.Market),
  );

  server.on('manage_shop_cmd', {
    C2S_SHOP_HOME_INFO(player) {
      const own = marketOf(player);
      const shopHomeInfo = { ...shelvesInfo(own), hireInfo: hireInfo(own) };
      return say('manage_shop_cmd', 'S2C_SHOP_HOME_INFO', { shopHomeInfo });
    },
    C2S_UNLOCK_SHOP_BOX(player) {
      const { shelves } = marketOf(player);
      const seat = seats[shelves.length];
      if (!seat) return say('manage_shop_cmd', 'S2C_UNLOCK_SHOP_BOX', { errCode: 2 });
      if (!spend(player, goodsIn(seat.seatPrice))) return say('manage_shop_cmd', 'S2C_UNLOCK_SHOP_BOX', { errCode: 1 });
      const [shops] = stock(player, 1);
      shelves.push(shops!);
      return say('manage_shop_cmd', 'S2C_UNLOCK_SHOP_BOX', { shops: shops! });
    },
    C2S_BUY_SHOP_ITEM: (player, { sid, shopType }) =>
      say('manage_shop_cmd', 'S2C_BUY_SHOP_ITEM', buy(player, sid, shopType)),
    C2S_REFRESH_SHOP_ITEM(player, { isAddSpeed, watchVideos }) {
      const errCode = restockNow(player, isAddSpeed, watchVideos);
      return say('manage_shop_cmd', 'S2C_REFRESH_SHOP_ITEM', { errCode, ...shelvesInfo(marketOf(player)) });
    },
    C2S_FINSH_SHOP_ITEM: (player, { searchType, itemId }) =>
      say('manage_shop_cmd', 'S2C_FINSH_SHOP_ITEM', search(player, searchType, itemId)),
    C2S_SHOP_HIRE(player, { id }) {
      const own = marketOf(player);
      const pack = hires.find(({ employId, employTime }) => employId === id && employTime > 0);
      if (!pack || !spend(player, goodsIn(pack.employPrice)))
        return say('manage_shop_cmd', 'S2C_SHOP_HIRE_RESULT', { errCode: 1 });
      own.hired = Math.max(own.hired, timeIn(server.clock)) + pack.employTime * MINUTE_MS;
      return say('manage_shop_cmd', 'S2C_SHOP_HIRE_RESULT', { hireInfo: hireInfo(own) });
    },
  });
};
