// The farmer's titles. Each requires a more beautiful farm and brings rewards and privileges.

import { TitleReward } from '#protocol/numbers.ts';
import { dayOf } from '../clock.ts';
import { rowsOf } from '../configs.ts';
import { videoTimes } from '../daily/ofToday.ts';
import { award, countOf, hasRoom, onWire, unpacked } from '../goods.ts';
import { BEAUTY, REPUTATION } from '../items.ts';
import { sendRest } from '../mail/box.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { levelOf } from './experience.ts';
import { peopleOf } from './land.ts';
import { goodsIn } from './tables.ts';

declare global {
  interface AccountSections {
    titles: {
      level: number;
      /** Titles whose promotion reward was claimed. */
      taken: number[];
      /** `day`: the last day with a daily reward. `daily`: how many of that day's two were claimed. */
      day: number;
      daily: number;
      /** The last title that the player was told to be within reach. */
      told: number;
    };
  }
}

const TITLES = rowsOf('cfg_manorRoleTitle');
const RED_POINT = 10;

/** 0 for no title. */
export const titleOf = (player: Player): number => player.data('titles').level;

/** Why the player can't get the next title yet, by its number in messages; 0 if nothing is missing. */
function obstacle(player: Player): number {
  const next = TITLES[titleOf(player)];
  if (!next) return 2;
  const needs = [
    [levelOf(player), next.manorLevel],
    [peopleOf(player).nowPopulation, next.manorPoPulation],
    [countOf(player, REPUTATION), next.reputation],
    [countOf(player, BEAUTY), next.beautiful],
  ] as const;
  const missing = needs.findIndex(([has, need]) => has < need);
  return missing < 0 ? 0 : 3 + missing;
}

/** Daily rewards claimed: 0 none, 1 the free one, 2 also the one for a video. */
function takenOn(player: Player, day: number): number {
  const titles = player.data('titles');
  return titles.day === day ? titles.daily : 0;
}
const takenToday = (player: Player): number => takenOn(player, dayOf(player.server.clock.now()));

function rise(player: Player): number {
  const refusal = obstacle(player);
  if (refusal) return refusal;
  const titles = player.data('titles');
  titles.level++;
  titles.daily = 0;
  award(
    player,
    TITLES[titles.level - 1]!.roleIcon.map((skin) => ({ id: Number(skin), num: 1 })),
  );
  done(player, Deed.Title);
  return 0;
}

/** Error codes: 1 no such reward, 2 already claimed, 3 warehouse full. */
function claim(player: Player, kind: number, title: number) {
  const titles = player.data('titles');
  const row = TITLES[title - 1];
  // The promotion reward of an earlier title can still be claimed.
  const isOffered = kind === TitleReward.Promotion ? title <= titles.level : title === titles.level;
  if (!row || !isOffered || !(kind in TitleReward)) return { errCode: 1 };
  const [today, before] = videoTimes(player).map(dayOf) as [number, number];
  const day = kind === TitleReward.Video && takenToday(player) === 0 ? before : today;
  const taken = takenOn(player, day);
  if (kind === TitleReward.Video && taken === 0) return { errCode: 1 };
  if (kind === TitleReward.Promotion ? titles.taken.includes(title) : taken >= kind) return { errCode: 2 };
  const promotion = player.data('farm').sex === 0 ? row.titleRewardM : row.titleRewardW;
  const table = { 1: row.dailyRewards, 2: row.dailyAdverRewards, 3: promotion }[kind as TitleReward];
  const goods = unpacked(player, goodsIn(table));
  if (!hasRoom(player, goods)) return { errCode: 3 };
  if (kind === TitleReward.Promotion) titles.taken.push(title);
  else Object.assign(titles, { day, daily: kind });
  award(player, goods);
  return { reward: onWire(goods) };
}

/**
 * Sends the missed daily reward by mail to players who are online past midnight. A player who has already claimed the new
 * day's reward gets none, as that claim has replaced the record of the day before.
 */
function sendMissed(player: Player, day: number): void {
  const row = TITLES[titleOf(player) - 1];
  if (row && takenOn(player, day) === 0 && takenOn(player, day - 1) === 0)
    sendRest(player, '身份奖励', '您的每日身份奖励还没有领取', goodsIn(row.dailyRewards));
}

const hasReward = (player: Player): boolean => {
  const { level, taken } = player.data('titles');
  return taken.length < level || (level > 0 && takenToday(player) === 0);
};

/** Tells the player once that the next title is within reach. */
function tell(player: Player): void {
  const titles = player.data('titles');
  if (titles.told > titles.level || obstacle(player) !== 0) return;
  titles.told = titles.level + 1;
  player.push('manage_hall_cmd', 'S2C_REDDOT_INFO', { tipsIds: [RED_POINT] });
}

export const titles: Module = (server) => {
  server.keep('titles', () => ({ level: 0, taken: [], day: 0, daily: 0, told: 0 }));
  server.privileges.push((player) => TITLES[titleOf(player) - 1]?.titlePrivilege ?? []);
  server.redPoints.set(RED_POINT, (player) => hasReward(player) || obstacle(player) === 0);
  server.happened.on('newDay', sendMissed);
  server.happened.on('deed', (player, { deed }) => {
    if (deed === Deed.Level || deed === Deed.People) tell(player);
  });
  server.happened.on('moved', (player, { id, by }) => {
    if (by > 0 && (id === BEAUTY || id === REPUTATION)) tell(player);
  });

  server.on('manage_hall_cmd', {
    C2S_GET_ROLE_TITLE_INFO(player) {
      const { level, taken } = player.data('titles');
      const today = takenToday(player);
      return say('manage_hall_cmd', 'S2C_RET_ROLE_TITLE_INFO', {
        tlv: level,
        dayRwd: level > 0 && today === 0,
        videoRwd: level > 0 && today < 2,
        getLvRwd: taken,
      });
    },
    C2S_UP_TITLE_LEVEL: (player) => say('manage_hall_cmd', 'S2C_UP_TITLE_LEVEL', { errCode: rise(player) }),
    C2S_TITLE_LEVEL_REWRD: (player, { cType, tlv }) =>
      say('manage_hall_cmd', 'S2C_TITLE_LEVEL_REWRD', { ...claim(player, cType, tlv), cType, tlv }),
  });
};
