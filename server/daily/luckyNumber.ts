// The lucky number: every player can draw one a day, and three of them win on the next day.

import { calendarDay } from '#protocol/calendar.ts';
import { DAY_MS, dayOf } from '../clock.ts';
import { award } from '../goods.ts';
import { BEANS } from '../items.ts';
import { sendRest } from '../mail/box.ts';
import type { Player } from '../player.ts';
import { chanceOf, PEOPLE, regular } from '../ranking/people.ts';
import type { Module } from '../server.ts';
import { refuse } from '../web.ts';
import { NUMBER_GIFT, NUMBER_PRIZES, NUMBERS } from './videoTable.ts';

interface Drawn {
  day: number;
  code: string;
  /** 1 to 3, decided at the draw and revealed on the next day; 0 for no prize. */
  rank: number;
  isClaimed: boolean;
}
declare global {
  interface AccountSections {
    /** Oldest first. */
    luckyNumbers: { drawn: Drawn[] };
  }
}

/** Reward numbers in the calls. */
const BEAN_GAIN = 1;
const LATEST = 999_999;

/** The number that the player drew that many days ago. */
const drawnOn = (player: Player, daysAgo: number): Drawn | undefined => {
  const day = dayOf(player.server.clock.now()) - daysAgo;
  return player.data('luckyNumbers').drawn.find((one) => one.day === day);
};

/** Yesterday's winners. They are the same for everybody, except that winners see their own name. */
function winners(player: Player): { name: string; rank: number }[] {
  const yesterday = dayOf(player.server.clock.now()) - 1;
  const first = Math.floor(chanceOf(yesterday) * PEOPLE);
  const own = drawnOn(player, 1)?.rank ?? 0;
  return NUMBER_PRIZES.map((_, index) => {
    const { name } = regular((first + 7 * index) % PEOPLE, player.server.site);
    return { name: own === index + 1 ? player.data('profile').name : name, rank: index + 1 };
  });
}

/** A prize can be claimed for one day. After that it is sent by mail. */
function settle(player: Player): void {
  const yesterday = dayOf(player.server.clock.now()) - 1;
  for (const one of player.data('luckyNumbers').drawn) {
    const num = NUMBER_PRIZES[one.rank - 1];
    if (!num || one.isClaimed || one.day >= yesterday) continue;
    one.isClaimed = true;
    sendRest(player, '幸运号奖励', `您的幸运号${one.code}中奖了，奖励还没有领取`, [{ id: BEANS, num }]);
  }
}

const gain = (num: number) => [{ rtp: BEAN_GAIN, num }];

export const luckyNumber: Module = (server) => {
  server.keep('luckyNumbers', () => ({ drawn: [] }));
  server.onDay(settle);

  server.web.on({
    'distribute init'(player) {
      const { year, month, day } = calendarDay(server.clock.now() - DAY_MS);
      const yesterday = drawnOn(player, 1);
      return {
        rankList: { date: `${year}/${month}/${day}`, list: winners(player) },
        rankReward: NUMBER_PRIZES.map((num) => ({ reward: [{ num }] })),
        yesterday: { code: yesterday?.code ?? '', rank: yesterday?.rank ?? 0, status: yesterday?.isClaimed ? 1 : 0 },
        today: { code: drawnOn(player, 0)?.code ?? '' },
      };
    },

    'distribute reward'(player) {
      if (drawnOn(player, 0)) return refuse('今天已经抽取过幸运号');
      const place = Math.floor(server.random() * NUMBERS) + 1;
      const code = String(Math.floor(server.random() * (LATEST + 1))).padStart(6, '0');
      const rank = place <= NUMBER_PRIZES.length ? place : 0;
      const record = player.data('luckyNumbers');
      // Must run before the oldest number is dropped.
      settle(player);
      record.drawn = [...record.drawn, { day: dayOf(server.clock.now()), code, rank, isClaimed: false }].slice(-2);
      award(player, [{ id: BEANS, num: NUMBER_GIFT }]);
      return gain(NUMBER_GIFT);
    },

    'distribute rankReward'(player) {
      const yesterday = drawnOn(player, 1);
      const prize = yesterday && NUMBER_PRIZES[yesterday.rank - 1];
      if (!yesterday || !prize) return refuse('昨日幸运号未中奖');
      if (yesterday.isClaimed) return refuse('奖励已领取');
      yesterday.isClaimed = true;
      award(player, [{ id: BEANS, num: prize }]);
      return gain(prize);
    },
  });
};
