import { isNewYear } from '../activities/newYear.ts';
import { skyWildRewards } from '../activities/skyWild.ts';
import { shuffleOffer } from '../daily/shuffle.ts';
import { lotteriesLeft } from '../daily/videoGifts.ts';
import { recurrence } from '../extras/returnGift.ts';
import { ripeFields } from '../farm/fields.ts';
import { hasNews } from '../mail/box.ts';
import { SITE } from '../messages.ts';
import { hasDividend } from '../offers/investment.ts';
import { hasFirstChargeReward } from '../offers/packs.ts';
import { rankedSeason } from '../seasons/index.ts';
import type { Module } from '../server.ts';
import { refuse } from '../web.ts';
import { turnsLeft } from '../wheel/index.ts';
import { hasDailyReward, mayTry, membershipOf } from './membership.ts';

const MAX_SETTINGS_LENGTH = 16 * 1024;

function read(text: string): object | null {
  try {
    return Object(JSON.parse(text)) as object;
  } catch {
    return null;
  }
}

const lobby: Module = (server) => {
  server.keep('settings', () => ({}));

  server.web.on({
    'VizWx.init'(player) {
      const { beans, coupons, bloodCoins } = player.data('purse');
      const { grade, subGrade, star } = player.data('career');
      return {
        user: {
          chip: beans,
          redpacket: coupons,
          xlcoin: bloodCoins,
          grade: [grade, subGrade, star],
          vip: membershipOf(player),
        },
        redPoint: {
          luckyTrun: turnsLeft(player) > 0 ? 1 : 0,
          newSign: 0,
          task: 0,
          mail: hasNews(player),
          hallWelfare: turnsLeft(player) > 0 ? 1 : 0,
          regSign: 0,
          vipReward: hasDailyReward(player) ? 1 : 0,
          laiziTaskCount: skyWildRewards(player),
          bounsLottery: lotteriesLeft(player),
          firstPay: 0,
          recurrence: recurrence(player),
          firstPayNew: hasFirstChargeReward(player) ? 1 : 0,
          invert: hasDividend(player) ? 1 : 0,
          ripeFields: ripeFields(player),
        },
        ac: {
          combine: 0,
          inspectVip: mayTry(player) ? 1 : 0,
          popControl: { luckyTurn: 0, invite: 0 },
          springWelfare: isNewYear(server.clock.now()) ? 1 : 0,
        },
        season: rankedSeason(player),
        shuffle: shuffleOffer(player),
        horseLamp: [],
        moreGame: [],
      };
    },

    'VizWx.mnInit': () => null,
    'VizWx.hallWelfare': (player) => (turnsLeft(player) > 0 ? 1 : 0),

    'VizWx.setting'(player, [text = '']) {
      if (text.length > MAX_SETTINGS_LENGTH) return refuse('设置过长');
      // The client escapes double quotes with a backslash.
      const changed = read(text.replaceAll('\\"', '"'));
      if (!changed) return refuse('设置有误');
      const own = player.data('settings');
      const members = Object.entries(changed).filter(([key]) => key !== '__proto__');
      const settings = { ...own, ...Object.fromEntries(members) };
      const kept = JSON.stringify(settings);
      if (kept.length > MAX_SETTINGS_LENGTH) return refuse('设置过长');
      // The server's host name replaces this placeholder in answers, so the text would grow.
      if (kept.includes(SITE)) return refuse('设置有误');
      Object.assign(own, settings);
      return null;
    },
  });
};
export default lobby;
