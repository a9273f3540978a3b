// Rescue packs for players who have run out of money: beans for yuan; blood coins for beans or, during a hand, for diamonds.

import { GamePattern, patternOf } from '#protocol/cards.ts';
import { award, spend } from '../goods.ts';
import { BEANS, BLOOD_COINS, DIAMONDS } from '../items.ts';
import { bonusOf, Perk, withBonus } from '../noble/index.ts';
import type { Player } from '../player.ts';
import { findRoom, ROOMS, type Room } from '../rooms.ts';
import type { Module } from '../server.ts';
import { matchmakers } from '../tables/matchmakers.ts';
import { refuse } from '../web.ts';
import { ofToday } from './ofToday.ts';

declare global {
  interface AccountSections {
    /** How often each pack of blood coins was bought today. */
    bloodPacks: { day: number; taken: Record<string, number> };
    beanVideos: { day: number; watched: number };
  }
}

const MILLION = 1_000_000;

/** Cheaper than in the shop. The player is offered the smallest pack that is enough for the room. */
const BEAN_PACKS = [
  { price: 1, origin: 2, beans: 2 * MILLION },
  { price: 6, origin: 12, beans: 12 * MILLION },
  { price: 12, origin: 24, beans: 24 * MILLION },
  { price: 30, origin: 60, beans: 60 * MILLION },
] as const;
const FIRST_SALE = 4101;

/** `size`: in multiples of the room's minimum. `times`: daily limit, -1 for none. */
const BLOOD_PACKS = [
  { size: 2, extra: 0, times: -1 },
  { size: 10, extra: 0.1, times: 5 },
  { size: 50, extra: 0.2, times: 2 },
] as const;
const REVIVALS = [
  { size: 2, discount: 8 },
  { size: 6, discount: 7 },
  { size: 20, discount: 6 },
] as const;
/** Blood coins per diamond, the same as beans per diamond. */
const COINS_PER_DIAMOND = 100_000;
/** Amounts are rounded up to multiples of this. */
const ROUND = 10_000;

/** Beans for a video, some times a day. */
const VIDEO_BEANS = 10_000;
const VIDEOS_PER_DAY = 3;

const videosToday = (player: Player): AccountSections['beanVideos'] => ofToday(player, 'beanVideos', { watched: 0 });

/** Videos left today. */
export const videosForBeans = (player: Player): number => VIDEOS_PER_DAY - videosToday(player).watched;

/** The granted beans; 0 if no videos are left today. */
export function beansForVideo(player: Player): number {
  if (videosForBeans(player) <= 0) return 0;
  videosToday(player).watched++;
  award(player, [{ id: BEANS, num: VIDEO_BEANS }]);
  return VIDEO_BEANS;
}

const bloodRooms = ROOMS.filter((room) => patternOf(room.gameType) === GamePattern.BLOOD);
const byRoom = <T>(packsOf: (room: Room) => T[]): Record<number, T[]> =>
  Object.fromEntries(bloodRooms.map((room) => [room.gameType, packsOf(room)]));

const bloodPack = ({ min }: Room, index: number) => {
  const { size, extra, times } = BLOOD_PACKS[index]!;
  const coin = min * size;
  return { id: index + 1, coin, xlcoin: Math.round(coin * (1 + extra)), maxTimes: times };
};

const revival = ({ min }: Room, index: number) => {
  const { size, discount } = REVIVALS[index]!;
  const diamond = Math.max(index + 1, Math.ceil(((min * size) / COINS_PER_DIAMOND) * (discount / 10)));
  // In cheap rooms one diamond already buys more than the pack's size. The player gets all of it, as the discount would
  // otherwise be lost.
  const xlcoin = Math.ceil((diamond * COINS_PER_DIAMOND * 10) / discount / ROUND) * ROUND;
  return { id: index + 1, diamond, xlcoin, rate: `${discount}折` };
};

const takenToday = (player: Player): Record<string, number> => ofToday(player, 'bloodPacks', { taken: {} }).taken;
const keyOf = ({ gameType }: Room, id: number): string => `${gameType}-${id}`;

/** The room and the index of the pack that a call names; null if there is none. */
function chosen(
  gameType: string | undefined,
  id: string | undefined,
  packs: readonly unknown[],
): [Room, number] | null {
  const room = bloodRooms.find((one) => one.gameType === Number(gameType));
  const index = Number(id) - 1;
  return room && packs[index] !== undefined ? [room, index] : null;
}

function beanPackFor(player: Player, gameType: number): number {
  const missing = (findRoom(gameType)?.min ?? 0) - player.data('purse').beans;
  const fits = BEAN_PACKS.findIndex(({ beans }) => beans >= missing);
  return fits === -1 ? BEAN_PACKS.length - 1 : fits;
}

export const rescue: Module = (server) => {
  server.keep('beanVideos', () => ({ day: 0, watched: 0 }));
  server.keep('bloodPacks', () => ({ day: 0, taken: {} }));

  BEAN_PACKS.forEach(({ price, beans }, index) => {
    const amount = (player: Player): number => withBonus(player, Perk.missingBeans, beans);
    server.catalogue.add(FIRST_SALE + index, {
      name: (player) => `${amount(player) / 10_000}万游戏豆`,
      price,
      deliver: (player) => award(player, [{ id: BEANS, num: amount(player) }]),
    });
  });

  server.web.on({
    'preference bankrupt'(player, [gameType]) {
      const index = beanPackFor(player, Number(gameType));
      const { price, origin, beans } = BEAN_PACKS[index]!;
      return {
        id: FIRST_SALE + index,
        price,
        originPrice: origin,
        originHidden: 0,
        discount: (10 * price) / origin,
        discountRate: `${(10 * price) / origin}折`,
        applecfg: '',
        reward: [{ num: beans }],
        add: bonusOf(player, Perk.missingBeans),
      };
    },

    'VizWx.shortageTips': (player) => ({
      saveBox: player.data('safeBox').beans,
      video: { videoCoin: VIDEO_BEANS, count: videosForBeans(player) },
      giftList: BEAN_PACKS.slice(1).map(({ price, origin, beans }, index) => ({
        id: FIRST_SALE + index + 1,
        type: 1,
        price,
        origin,
        applecfg: '',
        reward: [{ num: beans }],
        status: 0,
        ispay: 1,
        desc: '',
      })),
    }),

    'vizShop exchangeXlCoinInit'(player) {
      const taken = takenToday(player);
      const packOf = (room: Room, index: number) => {
        const pack = bloodPack(room, index);
        const used = taken[keyOf(room, pack.id)] ?? 0;
        return { ...pack, surplus: pack.maxTimes === -1 ? -1 : pack.maxTimes - used };
      };
      return { info: byRoom((room) => BLOOD_PACKS.map((_, index) => packOf(room, index))) };
    },
    'vizShop exchangeXlCoin'(player, [gameType, id]) {
      const choice = chosen(gameType, id, BLOOD_PACKS);
      if (!choice) return refuse('礼包不存在');
      if (matchmakers.get(server)!.isAtStake(player, 'beans')) return refuse('牌局中不能兑换，请稍后再试');
      const [room] = choice;
      const pack = bloodPack(...choice);
      const taken = takenToday(player);
      const key = keyOf(room, pack.id);
      const used = taken[key] ?? 0;
      if (pack.maxTimes !== -1 && used >= pack.maxTimes) return refuse('今天的兑换次数已用完');
      if (!spend(player, [{ id: BEANS, num: pack.coin }])) return refuse('游戏豆不足');
      taken[key] = used + 1;
      award(player, [{ id: BLOOD_COINS, num: pack.xlcoin }]);
      return null;
    },

    'vizShop xlBankruptGiftInit': () => ({ info: byRoom((room) => REVIVALS.map((_, index) => revival(room, index))) }),
    'vizShop xlBankruptGift'(player, [gameType, id]) {
      const choice = chosen(gameType, id, REVIVALS);
      if (!choice) return refuse('礼包不存在');
      // After a dropped connection the request may come too late: the other players have gone on.
      if (!matchmakers.get(server)!.isBroke(player)) return refuse('复活时间已过，未扣除钻石');
      const { diamond, xlcoin } = revival(...choice);
      if (!spend(player, [{ id: DIAMONDS, num: diamond }])) return refuse('钻石不足');
      award(player, [{ id: BLOOD_COINS, num: xlcoin }]);
      return null;
    },
  });
};
