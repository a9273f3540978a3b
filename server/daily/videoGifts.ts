// Gifts for videos: coupons, a bar that fills up, and a wheel of prizes.

import { award, countOf } from '../goods.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { refuse } from '../web.ts';
import { draw } from './draw.ts';
import { ofToday } from './ofToday.ts';
import {
  BAR_VIDEOS,
  COUPONS,
  LEAST_MULTIPLIED,
  LOTTERY,
  LOTTERY_VIDEOS,
  MOST_MULTIPLIED,
  ROUNDS,
  STEP,
} from './videoTable.ts';

declare global {
  interface AccountSections {
    /** Videos watched today. */
    videoGifts: { day: number; coupons: number; bar: number; lottery: number };
    /** `rate`: how full the bar is, in percent. `rounds`: how many rounds are completed. */
    freeGift: { rate: number; rounds: number };
  }
}

const BEANS = 1;
const COUPON = 2;
const GRANTED = 2;
const FULL = 100;
const OVER = '今天的次数已用完，请明天再来';

const today = (player: Player): AccountSections['videoGifts'] =>
  ofToday(player, 'videoGifts', { coupons: 0, bar: 0, lottery: 0 });

const roundOf = (player: Player): (typeof ROUNDS)[number] => ROUNDS[player.data('freeGift').rounds % ROUNDS.length]!;

/** Starts the next round after the client has seen the full bar once. */
function goOn(gift: AccountSections['freeGift']): void {
  if (gift.rate >= FULL) Object.assign(gift, { rate: 0, rounds: gift.rounds + 1 });
}

export const lotteriesLeft = (player: Player): number => LOTTERY_VIDEOS - today(player).lottery;

export const videoGifts: Module = (server) => {
  server.keep('videoGifts', () => ({ day: 0, coupons: 0, bar: 0, lottery: 0 }));
  server.keep('freeGift', () => ({ rate: 0, rounds: 0 }));

  server.web.on({
    'freeRedPacket init': (player) => ({
      redpacket: `我的福券：${countOf(player, COUPON)}`,
      surplusTimes: COUPONS.videos - today(player).coupons,
      tips: `观看一次视频，免费领取${COUPONS.coupons}福券`,
    }),
    'freeRedPacket reward'(player) {
      const record = today(player);
      if (record.coupons >= COUPONS.videos) return refuse(OVER);
      record.coupons++;
      award(player, [{ id: COUPON, num: COUPONS.coupons }]);
      return { tid: COUPON, num: COUPONS.coupons };
    },

    'freeGift init'(player) {
      const { rate } = player.data('freeGift');
      const reward = roundOf(player).map((gift) => ({ ...gift, status: rate >= gift.rate ? GRANTED : 0 }));
      goOn(player.data('freeGift'));
      return { surplusTimes: BAR_VIDEOS - today(player).bar, currentRate: rate, reward };
    },
    'freeGift reward'(player) {
      const record = today(player);
      if (record.bar >= BAR_VIDEOS) return refuse(OVER);
      record.bar++;
      const gift = player.data('freeGift');
      goOn(gift);
      const [least, most] = STEP;
      const before = gift.rate;
      gift.rate += least + Math.floor(server.random() * (most - least + 1));
      const reward = roundOf(player)
        .filter(({ rate }) => rate > before && rate <= gift.rate)
        .map(({ tid, num }) => ({ tid, num }));
      award(
        player,
        reward.map(({ tid, num }) => ({ id: tid, num })),
      );
      return { reward, reset: gift.rate >= FULL ? 1 : 0 };
    },

    'bounsLottery init': (player) => ({
      reward: LOTTERY.map(({ tid, rate, num }) => ({ tid, rate, num })),
      surplusTimes: lotteriesLeft(player),
      maxTimes: LOTTERY_VIDEOS,
    }),
    'bounsLottery reward'(player) {
      if (lotteriesLeft(player) <= 0) return refuse(OVER);
      today(player).lottery++;
      const prize = draw(
        LOTTERY.map((one) => ({ prize: one, rate: one.odds })),
        server.random,
      ).prize;
      const beans = Math.min(Math.max(countOf(player, BEANS), LEAST_MULTIPLIED), MOST_MULTIPLIED);
      const recv = prize.rate ? Math.floor(beans * prize.rate) : prize.num;
      award(player, [{ id: prize.tid, num: recv }]);
      return { id: LOTTERY.indexOf(prize) + 1, tid: prize.tid, recv };
    },
  });
};
