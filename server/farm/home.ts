// Entering the farm: its name, and everything that the client needs to show it.

import { isOddName, LONGEST_FARM_NAME } from '#client/forServer/farm.ts';
import { dayOf, seconds } from '../clock.ts';
import { award, spend, tellBag } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { isForbidden, isNumberOfAnother, isTaken, isUnclear, numbered, tellsAccount } from '../profile/names.ts';
import type { Module } from '../server.ts';
import { barnsOf } from './animals.ts';
import { tellBeauty } from './beauty.ts';
import { Deed, done } from './deeds.ts';
import { levelOf, tellLevel } from './experience.ts';
import { factoriesOf } from './factories.ts';
import { cropsOf } from './fields.ts';
import { type Building, peopleOf } from './land.ts';
import { baseInfo, features, freeRenames } from './role.ts';
import { wearing } from './skins.ts';
import { freeSpeedUps } from './speedUps.ts';
import { firstBuildings, firstRoads } from './start.ts';
import { stationOf } from './station.ts';
import { goodsIn, RULES } from './tables.ts';
import { taskHall } from './tasks.ts';

const NO_FARM = 1;
const PAID = 1;
const VIDEO = 2;
const FIRST_ENTRY = 3;
export const NAME_PARTS = [
  '桃花',
  '流水',
  '青山',
  '小溪',
  '晨光',
  '稻香',
  '云朵',
  '果园',
  '竹林',
  '麦浪',
  '清风',
  '月影',
];

function tellHome(player: Player, { isBack = false, level = 0 } = {}): void {
  if (player.data('farm').name === '') {
    player.push('manage_hall_cmd', 'S2C_MANAGE_HALL_INFO', { errCode: NO_FARM, szName: NAME_PARTS });
    return;
  }
  tellBeauty(player);
  tellBag(player);
  const farm = player.data('farm');
  const day = dayOf(player.server.clock.now());
  // A player who stays past midnight has visited the farm on both days.
  if (!isBack || farm.day !== day) done(player, Deed.Enter);
  farm.day = day;
  player.push('manage_hall_cmd', 'S2C_MANAGE_HALL_INFO', {
    homeInfo: {
      mbInfo: baseInfo(player),
      peopleInfo: peopleOf(player),
      aspInfos: freeSpeedUps(player),
      ...landOf(player.data('land')),
      plInfo: { pInfo: cropsOf(player.data('crops')) },
      newTaskInfo: taskHall(player),
      breedInfo: barnsOf(player),
      factoryList: factoriesOf(player),
      stationInfo: stationOf(player),
      inUseSkins: wearing(player),
      moduleInfo: features(player),
    },
  });
  player.push('manage_hall_cmd', 'S2C_MANAGE_BUILD_INFO', {
    bInfo: buildingsOf(player.data('land'), player.server.clock.now()),
  });
  // The player may have missed the level-up while disconnected.
  if (level > 0 && level < levelOf(player)) tellLevel(player, level);
}

type Land = AccountSections['land'];

/** Unlocked plots, painted ground and roads. */
export const landOf = ({ plots, opening, ground, roads }: Omit<Land, 'buildings'>) => ({
  lInfo: {
    canUseLand: plots,
    extendIngLand: opening.map(({ id, start, end }) => ({
      id,
      startTime: seconds(start),
      endTime: seconds(end),
      state: 1,
    })),
  },
  terrainList: painted(ground),
  roadList: painted(roads),
});

export const buildingsOf = ({ buildings }: Pick<Land, 'buildings'>, now: number) =>
  buildings.map((building) => record(building, now));

/** Groups the cells by what is painted on them. */
function painted(cells: Readonly<Record<string, number>>) {
  const byKind = new Map<number, { posX: number; posY: number }[]>();
  for (const [key, id] of Object.entries(cells)) {
    const [posX = 0, posY = 0] = key.split(',').map(Number);
    const list = byKind.get(id);
    if (list) list.push({ posX, posY });
    else byKind.set(id, [{ posX, posY }]);
  }
  return [...byKind].map(([bId, posList]) => ({ bId, posList }));
}

function record({ id, m, n, turned, work, stored }: Building, now: number) {
  return {
    buildId: id,
    posX: m,
    posY: n,
    direction: turned ? 90 : 0,
    notPlaced: stored ?? false,
    state: work ? (work.end > now ? 1 : 2) : 0,
    ...(work && { startTime: seconds(work.start), endTime: seconds(work.end) }),
  };
}

export function openFarm(player: Player, name: string, sex: number): void {
  Object.assign(player.data('farm'), { name, sex });
  Object.assign(player.data('land'), { buildings: firstBuildings(), roads: firstRoads() });
  tellBeauty(player);
  award(player, goodsIn(RULES.createGift));
}

/** The farmer has the player's gender, which a gender card may have changed before the first visit. */
const sexOf = (player: Player): number => 1 - player.data('profile').sex;

/** Trims the text to the longest name that a farm or player can have. */
export const nameIn = (text: string): string => Array.from(text.trim()).slice(0, LONGEST_FARM_NAME).join('');

/** Error codes: 1 empty or invalid name, 2 taken, 5 not allowed. */
function complaintAbout(player: Player, name: string): number {
  if (!name || isOddName(name) || isUnclear(name)) return 1;
  if (isForbidden(name) || isNumberOfAnother(player, name)) return 5;
  if (player.server.isShared && tellsAccount(player.data('profile'), name)) return 5;
  return isTaken(player, name) || name === player.data('farm').name ? 2 : 0;
}

/** The name of a new farm: the one its owner chose, otherwise the player's name, otherwise a default name. */
function firstName(player: Player, wanted: string): string {
  const names = [nameIn(wanted), player.data('profile').name];
  return names.find((name) => complaintAbout(player, name) === 0) ?? numbered(player.uid).farm;
}

export const home: Module = (server) => {
  server.on('manage_hall_cmd', {
    C2S_GET_MANOR_HOME_INFO: tellHome,

    C2S_MANOR(player, { name }) {
      player.push('manage_hall_cmd', 'S2C_MANOR', {});
      if (player.data('farm').name === '') openFarm(player, firstName(player, name), sexOf(player));
      tellHome(player);
    },

    C2S_MODIFY_MANAGE_NAME(player, { type, name, sex }) {
      const farm = player.data('farm');
      const wanted = nameIn(name);
      const answer = (errCode: number) =>
        say('manage_hall_cmd', 'S2C_MODIFY_MANAGE_NAME', { errCode, freeRenameCount: freeRenames(player) });
      if (!wanted) return answer(1);
      // The client repeats this request if it missed the reply.
      if (type === FIRST_ENTRY) {
        if (farm.name === '') openFarm(player, firstName(player, name), sexOf(player));
        // The client shows the map and waits for the messages that follow.
        player.send(answer(0));
        tellHome(player);
        return undefined;
      }
      const mayAsk = farm.name !== '' && (type === PAID || type === VIDEO);
      const complaint = mayAsk ? complaintAbout(player, wanted) : 1;
      if (complaint) return answer(complaint);
      if (type === PAID && !spend(player, goodsIn(RULES.renameNeedItem))) return answer(3);
      if (type === VIDEO && freeRenames(player) === 0) return answer(4);
      if (type === VIDEO) farm.renames++;
      farm.name = wanted;
      if (sex !== null) farm.sex = sex === 1 ? 1 : 0;
      return answer(0);
    },
  });
};
