// Noble levels: each paid yuan brings ten points, each level a reward and a bonus on later purchases.

import type { Bonus } from '#protocol/webApi.ts';
import { isMember } from '../calls/membership.ts';
import { rowsOf } from '../configs.ts';
import { award } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';

declare global {
  interface AccountSections {
    noble: { taken: number[] };
  }
}

/** The bonuses that grow with the level, by their numbers in the farm's table of privileges. */
export enum Perk {
  flashSale = 19,
  dailyOffer = 20,
  aid = 22,
  funPack = 23,
  beans = 25,
  diamonds = 26,
  money = 27,
  gold = 28,
  missingBeans = 30,
}

const RED_POINT = 13;
const POINTS = 10;
const MEMBER_RATE = 500;
const MEMBER = 1;
const NOBLE = 2;

const privileges = new Map(rowsOf('cfg_manorPrivilege').map((row) => [row.privilegeId, row]));

const levels = rowsOf('cfg_Noble').map(({ nobleLevel, nobleExp, nobleReward, privilege }) => ({
  nobleLv: nobleLevel,
  nobleExp,
  privilegeInfo: privilege.map((id) => {
    const { privilegeType, effectValue: addVal } = privileges.get(id)!;
    return { privilegeId: id, privilegeType, addVal };
  }),
  reward: nobleReward.map(([id, cnt]) => ({ id, cnt })),
}));

/** The level for the total yuan paid, and the points towards the next one. */
export function nobleRank(yuan: number): { nobleLv: number; nobleExp: number } {
  let nobleExp = yuan * POINTS;
  let nobleLv = 0;
  for (const level of levels) {
    if (nobleExp < level.nobleExp) break;
    nobleExp -= level.nobleExp;
    nobleLv = level.nobleLv;
  }
  return { nobleLv, nobleExp };
}
export const rankOf = (player: Player): ReturnType<typeof nobleRank> => nobleRank(player.data('payments').yuan);

/** The bonus for nobles and members. A member card adds to the noble's rate for everything that is sold. */
export function bonusOf(player: Player, perk: Perk): Bonus | null {
  const { nobleLv } = rankOf(player);
  const { addVal = 0 } = levels[nobleLv - 1]?.privilegeInfo.find((one) => one.privilegeType === perk) ?? {};
  const rate = addVal + (perk !== Perk.aid && isMember(player) ? MEMBER_RATE : 0);
  if (rate === 0) return null;
  return addVal > 0 ? { type: NOBLE, rate, level: nobleLv } : { type: MEMBER, rate, level: 0 };
}

/** The amount with the bonus. */
export const withBonus = (player: Player, perk: Perk, amount: number): number =>
  Math.floor((amount * (10_000 + (bonusOf(player, perk)?.rate ?? 0))) / 10_000);

/** Tells a player who has just paid about a new level. `before`: the level before the payment. */
export function tellRank(player: Player, before: number): void {
  const rank = rankOf(player);
  if (rank.nobleLv <= before) return;
  player.push('common', 'S2C_NOBLE_UP_LV', rank);
  player.push('manage_hall_cmd', 'S2C_REDDOT_INFO', { tipsIds: [RED_POINT] });
}

const hasReward = (player: Player): boolean => rankOf(player).nobleLv > player.data('noble').taken.length;

const noble: Module = (server) => {
  server.keep('noble', () => ({ taken: [] }));
  server.redPoints.set(RED_POINT, hasReward);
  server.on('common', {
    C2S_GET_NOBLE_CONFIG: () => say('common', 'S2C_RET_NOBLE_CONFIG', { nobleConf: levels }),
    C2S_GET_NOBLE_HOME_INFO: (player) =>
      say('common', 'S2C_RET_NOBLE_HOME_INFO', { ...rankOf(player), getNobleLv: player.data('noble').taken }),
    C2S_GET_NOBLE_LV_REWARD(player, { nobleLv }) {
      const level = levels[nobleLv - 1];
      const { taken } = player.data('noble');
      const isOpen = level && nobleLv <= rankOf(player).nobleLv && !taken.includes(nobleLv);
      if (!isOpen) return say('common', 'S2C_RET_NOBLE_LV_REWARD', { errCode: 1, nobleLv });
      taken.push(nobleLv);
      const { reward } = level;
      award(
        player,
        reward.map(({ id, cnt: num }) => ({ id, num })),
      );
      return say('common', 'S2C_RET_NOBLE_LV_REWARD', { nobleLv, reward });
    },
  });
};
export default noble;
