// Achievements: one step of each chain is open at a time, and the stars of all completed steps unlock stages.

import rows from '#assets/gameJson-assets/configs/cfg_achievement.json' with { type: 'json' };
import stages from '#assets/gameJson-assets/configs/cfg_achievementStage.json' with { type: 'json' };
import type { Item } from '#protocol/webApi.ts';
import { hasRoom, onWire } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { thingOf } from './deeds.ts';
import { giveReward } from './experience.ts';
import { total } from './ledger.ts';
import { goodsIn } from './tables.ts';

declare global {
  interface AccountSections {
    /** `stage`: the last one claimed. */
    achievements: { claimed: number[]; stage: number };
  }
}

type Row = (typeof rows)[0];
const enum Kind {
  Step = 1,
  Stage = 2,
}
const RED_POINT = 4;

/** Step → the step before it in its chain. */
const BEFORE = new Map(rows.map(({ id, nextTask }) => [nextTask, id]));

const countOf = (player: Player, row: Row): number => total(player, row.taskType, thingOf(row));
const entry = (player: Player, row: Row) => ({ aid: row.id, nowVal: countOf(player, row) });

/** The open step of each chain. */
function openSteps(player: Player): Row[] {
  const claimed = new Set(player.data('achievements').claimed);
  const isNext = (before: number | undefined): boolean => before === undefined || claimed.has(before);
  return rows.filter(({ id }) => !claimed.has(id) && isNext(BEFORE.get(id)));
}

const starsOf = (player: Player): number => {
  const claimed = new Set(player.data('achievements').claimed);
  return rows.reduce((sum, { id, taskStar }) => sum + (claimed.has(id) ? taskStar : 0), 0);
};

function hasReward(player: Player): boolean {
  const stage = stages[player.data('achievements').stage];
  if (stage && starsOf(player) >= stage.star) return true;
  return openSteps(player).some((row) => countOf(player, row) >= row.checkVal);
}

function hall(player: Player) {
  const { claimed, stage } = player.data('achievements');
  const isClaimed = new Set(claimed);
  const shown = [...openSteps(player), ...rows.filter(({ id }) => isClaimed.has(id))];
  return {
    starInfo: { nowStar: starsOf(player), obtainedId: stages.slice(0, stage).map(({ id }) => id) },
    obtainedId: claimed,
    achievementList: shown.map((row) => entry(player, row)),
  };
}

/** Error codes: 1 already claimed, 2 not reached, 3 no room for the reward. Grants the reward if there is no error. */
function settle(player: Player, isClaimed: boolean, isReached: boolean, reward: readonly Item[]): number {
  if (isClaimed) return 1;
  if (!isReached) return 2;
  if (!hasRoom(player, reward)) return 3;
  giveReward(player, reward);
  return 0;
}

function claimStep(player: Player, aid: number) {
  const own = player.data('achievements');
  const row = openSteps(player).find(({ id }) => id === aid);
  const reward = goodsIn(row?.taskReward ?? []);
  const isReached = row !== undefined && countOf(player, row) >= row.checkVal;
  const errCode = settle(player, own.claimed.includes(aid), isReached, reward);
  if (errCode !== 0) return { errCode };
  own.claimed.push(aid);
  const next = rows.find(({ id }) => id === row!.nextTask);
  return { reward: onWire(reward), addStar: row!.taskStar, ...(next && { newInfo: entry(player, next) }) };
}

function claimStage(player: Player, aid: number) {
  const own = player.data('achievements');
  const stage = stages[own.stage];
  const reward = goodsIn(stage?.starReward ?? []);
  const isReached = stage?.id === aid && starsOf(player) >= stage.star;
  const errCode = settle(player, aid <= own.stage, isReached, reward);
  if (errCode !== 0) return { errCode };
  own.stage++;
  return { reward: onWire(reward) };
}

export const achievements: Module = (server) => {
  server.keep('achievements', () => ({ claimed: [], stage: 0 }));
  server.redPoints.set(RED_POINT, hasReward);

  server.happened.on('deed', (player, { deed, thing, count }) => {
    const moved = openSteps(player).filter(
      (row) => row.taskType === (deed as number) && (thingOf(row) ?? thing) === thing,
    );
    if (moved.length === 0) return;
    const achievementList = moved.map((row) => entry(player, row));
    const isNew = ({ checkVal }: Row, now: number): boolean => now >= checkVal && now - count < checkVal;
    const reached = moved.filter((row, i) => isNew(row, achievementList[i]!.nowVal));
    player.push('manage_task_cmd', 'PUSH_ACHIEVEMENT_COUNT_VAL', {
      achievementList,
      reachAchievement: reached.map(({ id }) => id),
    });
  });

  server.on('manage_task_cmd', {
    C2S_ACHIEVEMENT_INFO: (player) => say('manage_task_cmd', 'S2C_ACHIEVEMENT_INFO', hall(player)),
    C2S_FINSH_ACHIEVEMENT(player, { aType, aid }) {
      const result = aType === Kind.Stage ? claimStage(player, aid) : claimStep(player, aid);
      return say('manage_task_cmd', 'S2S_FINSH_ACHIEVEMENT', { aType, aid, ...result });
    },
  });
};
