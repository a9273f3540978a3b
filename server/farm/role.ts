// The farmer's name and level, and what the lobby shows of the farm.

import { BuildingID } from '#client/forServer/tables.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { seconds } from '../clock.ts';
import { warehouseLoads } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { lookOf } from '../profile/names.ts';
import type { Module } from '../server.ts';
import { Deed } from './deeds.ts';
import { levelOf } from './experience.ts';
import { knowledgeOf } from './knowledge.ts';
import { isBuilt, peopleOf } from './land.ts';
import { total } from './ledger.ts';
import { seasonEnd } from './pass.ts';
import { sevenDayFeature } from './sevenDay.ts';
import { wearing } from './skins.ts';
import { RULES } from './tables.ts';
import { taskHall } from './tasks.ts';
import { titleOf } from './titles.ts';

declare global {
  interface AccountSections {
    /** `name`: empty before the first visit to the farm. `sex`: 1 is female. `day`: the last day on the farm. */
    farm: { name: string; sex: number; exp: number; renames: number; day: number };
  }
}

/** Building, skins, friends, leaderboards and warehouse are always open. */
const OPEN_FEATURES = [1, 2, 3, 11, 13];
/** Building → the feature that it unlocks: orders or market. */
const OF_BUILDINGS = new Map<number, number>([
  [BuildingID.Goods, 4],
  [BuildingID.Market, 7],
]);
const PASS = 10;

export const features = (player: Player) => [
  ...OPEN_FEATURES.map((moduleId) => ({ moduleId, status: 1 })),
  ...[...OF_BUILDINGS].map(([building, moduleId]) => ({ moduleId, status: isBuilt(player, building) ? 1 : 0 })),
  sevenDayFeature(player),
  { moduleId: PASS, status: 1, closeTime: seconds(seasonEnd(player.server.clock.now())) },
];

export function baseInfo(player: Player) {
  const { name, sex, exp } = player.data('farm');
  return { manorName: name, sex, manorLevel: levelOf(player), manorExper: exp, titleLv: titleOf(player) };
}

export const freeRenames = (player: Player): number => Math.max(0, RULES.freeRenamecnt - player.data('farm').renames);

/** The statistics on the farmer's profile page. */
const STATISTICS = [Deed.Order, Deed.Harvest, Deed.Gift, Deed.Donate];

/** The farm's part of the card game's profile. */
export function farmSummary(player: Player): MessageFields<'common', 'S2C_USER_INFO'>['managInfo'] {
  const { nowPopulation, populationUp } = peopleOf(player);
  return {
    roleBaseInfo: baseInfo(player),
    manageTaskInfo: taskHall(player),
    peopleInfo: [nowPopulation, populationUp],
    loads: warehouseLoads(player).slice(0, 2),
    inUseSkins: wearing(player),
    moduleInfo: features(player),
  };
}

/** Long names are also found by their first characters. This is how many are compared. */
const COMPARED_LENGTH = 6;
const startOf = (name: string): string =>
  name.length > COMPARED_LENGTH ? Array.from(name).slice(0, COMPARED_LENGTH).join('') : '';

export const role: Module = (server) => {
  // The same as in a new player's profile.
  server.keep('farm', () => ({ name: '', sex: 1, exp: 0, renames: 0, day: 0 }));
  server.accounts.index('farm', { name: ({ name }) => lookOf(name), start: ({ name }) => lookOf(startOf(name)) });
  server.on('manage_hall_cmd', {
    C2S_ROLE_HALL_INFO: (player) =>
      say('manage_hall_cmd', 'S2C_ROLE_HALL_INFO', {
        mbInfo: baseInfo(player),
        freeRenameCount: freeRenames(player),
        countInfo: STATISTICS.map((cType) => ({ cType, count: total(player, cType) })),
        abilityInfo: knowledgeOf(player),
      }),
  });
  server.happened.on('deed', (player, { deed, thing }) => {
    if (deed === Deed.Build && OF_BUILDINGS.has(thing))
      player.push('manage_hall_cmd', 'S2C_MODULE_INFO', { moduleInfo: features(player) });
  });
  server.greet('manage_hall_cmd', 'S2C_MODULE_INFO', (player) => ({ moduleInfo: features(player) }));
  server.greet('manage_hall_cmd', 'S2C_REDDOT_INFO', (player) => ({
    tipsIds: [...server.redPoints].filter(([, isLit]) => isLit(player)).map(([id]) => id),
  }));
};
