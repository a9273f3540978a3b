import type { MessageFields } from '#protocol/messages.ts';
import { isNewcomer } from '../daily/novice.ts';
import { boxesToCome } from '../extras/luckyBox.ts';
import { farmSummary } from '../farm/role.ts';
import { expressionPrices, heroCards } from '../heroes.ts';
import { say } from '../messages.ts';
import { rankOf } from '../noble/index.ts';
import type { Player } from '../player.ts';
import { ROOMS, quickRooms, suitsOthers } from '../rooms.ts';
import { titleSeason } from '../seasons/index.ts';
import type { Module } from '../server.ts';
import { matchmakers } from '../tables/matchmakers.ts';

declare global {
  interface AccountSections {
    /** The rank in ranked games, and the number of hands played. */
    career: { grade: number; subGrade: number; star: number; games: number };
  }
}

/** The last feature that is unlocked by playing hands. */
const FEATURES = 9;
const UNLOCKED = 2;

/** The player's data for the card game; the farm adds its own part. */
export function userInfo(player: Player): MessageFields<'common', 'S2C_USER_INFO'> {
  const purse = player.data('purse');
  const { games, ...standing } = player.data('career');
  return {
    coin: purse.beans,
    fujuan: purse.coupons,
    diamonds: purse.diamonds,
    xlcoin: purse.bloodCoins,
    ...standing,
    bFirst: player.data('profile').logins === 1 ? 1 : 0,
    pCount: games,
    maxLuckyCount: boxesToCome(player),
    managInfo: farmSummary(player),
    nobleLv: rankOf(player).nobleLv,
  };
}

const common: Module = (server) => {
  server.keep('career', () => ({ grade: 1, subGrade: 2, star: 0, games: 0 }));

  server.greet('common', 'S2C_DEFER_INFO', (player) => ({
    serverTime: Math.floor(server.clock.now() / 1000),
    newPlayerAct: isNewcomer(player) ? 1 : 0,
    ...titleSeason(player),
    gInfo: heroCards(player),
  }));
  server.greet('common', 'S2C_UNLOCK_INFO', () => ({
    uInfo: Array.from({ length: FEATURES }, (_, index) => ({ id: index + 1, state: UNLOCKED })),
  }));
  server.greet('common', 'S2C_CONFIG_PUSH', () => expressionPrices);
  server.greet('common', 'S2C_QUICK_ALL_INFO', quickRooms);
  server.happened.on('money', (player, change) => {
    if (suitsOthers(change)) player.push('common', 'S2C_QUICK_ALL_INFO', quickRooms(player));
  });
  server.greet('common', 'S2C_MANAGE_RED_TI', () => ({}));
  server.greet('common', 'S2C_TASK_FINISH_TIPS', () => ({}));
  server.greet('common', 'S2C_USER_INFO', userInfo);

  server.on('common', {
    C2S_HAVE_GENERAL_INFO: (player) => say('common', 'S2C_HAVE_GENERAL_INFO', { gInfo: heroCards(player) }),
    C2S_HALL_INFO(player) {
      const closed = matchmakers.get(server)!.closed;
      const rooms = ROOMS.map(({ gameType, bet, min, max, percent }) => [
        gameType,
        { gameType, bet, min, max, percent, isOpen: closed.has(gameType) ? 0 : 1 },
      ]);
      // The player's money may have changed since the login.
      player.push('common', 'S2C_QUICK_ALL_INFO', quickRooms(player));
      return say('common', 'S2C_HALL_INFO', { hallInfo: Object.fromEntries(rooms) });
    },
    C2S_GET_MONEY(player) {
      const { beans, coupons, diamonds } = player.data('purse');
      return say('common', 'S2C_GET_MONEY', { coin: beans, fujuan: coupons, diamonds });
    },
  });
};
export default common;
