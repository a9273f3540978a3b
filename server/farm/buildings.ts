// Building, moving, storing and selling, and unlocking land.

import type { MessageFields } from '#protocol/messages.ts';
import { isOver, seconds, timeIn } from '../clock.ts';
import { award, onWire, spend } from '../goods.ts';
import { PAPER_MONEY } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { moveBarn } from './animals.ts';
import { tellBeauty } from './beauty.ts';
import { Deed, done, rearranged } from './deeds.ts';
import { gainExperience, levelOf } from './experience.ts';
import { moveMill } from './factories.ts';
import { moveCrop } from './fields.ts';
import { type Building, buildingAt, cellKey, cellsOf, fits, itemsOn, LAND, peopleOf, rectOf } from './land.ts';
import { BUILDING, NoSpeedUp, speedUp } from './speedUps.ts';
import { BUILDINGS, goodsIn, PLOTS, stepOf } from './tables.ts';
import { paint } from './tiles.ts';

type Pos = { posX: number; posY: number } | null;
type Refusal = { errCode: number };

const HOUSE = 1;
const COMMUNITY = 5;
const FOR_SALE = 2;
/** Only decorations can be stored or sold. */
const DECORATION = 4;
const SELL = 5;
const STORE = 6;

enum Land {
  Open = 1,
  SpeedUp,
  Finish,
  OpenWithGold,
}

const at = (player: Player, id: number, pos: Pos): Building | undefined =>
  pos ? buildingAt(player, pos.posX, pos.posY, id) : undefined;

/** `more`: new inhabitants. */
function tellPeople(player: Player, more: number): void {
  player.push('manage_build', 'S2C_PUSH_POPULATION_INFO', { peopleInfo: peopleOf(player) });
  if (more > 0) done(player, Deed.People, 0, more);
}

const homesIn = (id: number): number => Math.max(0, BUILDINGS.get(id)?.population ?? 0);
/** Population that houses under construction will add. */
const comingPeople = (player: Player): number =>
  player.data('land').buildings.reduce((sum, { id, work }) => sum + (work ? homesIn(id) : 0), 0);

/** Why the player can't build one more of these, or undefined. */
function refusal(player: Player, id: number, count: number): Refusal | undefined {
  const step = stepOf(id, count);
  if (!BUILDINGS.has(id)) return { errCode: 2 };
  if (!step) return { errCode: 4 };
  const { nowPopulation, populationUp } = peopleOf(player);
  if (levelOf(player) < step.needManorLv) return { errCode: 3 };
  if (nowPopulation < step.needPeople) return { errCode: 5 };
  if (populationUp < step.needPeopleUp) return { errCode: 6 };
  const homes = homesIn(id);
  if (homes > 0 && nowPopulation + comingPeople(player) + homes > populationUp) return { errCode: 8 };
  return undefined;
}

function build(player: Player, id: number, pos: Pos, direction: number): MessageFields<'manage_build', 'S2C_BUILD'> {
  const { buildings } = player.data('land');
  const count = buildings.filter((one) => one.id === id).length + 1;
  const refused = refusal(player, id, count);
  if (!pos) return { errCode: 1 };
  if (refused) return refused;
  const building: Building = { id, m: pos.posX, n: pos.posY, ...(direction === 90 && { turned: true }) };
  if (!fits(player, building)) return { errCode: 9 };
  const { buildCash, buildTime, exp } = stepOf(id, count)!;
  const price = goodsIn(buildCash);
  if (!spend(player, price)) return { errCode: 7 };
  const money = price.find((good) => good.id === PAPER_MONEY)?.num ?? 0;
  if (BUILDINGS.get(id)!.buildType === DECORATION && money > 0) done(player, Deed.Decorate, 0, money);
  buildings.push(building);
  if (buildTime <= 0) {
    gainExperience(player, exp);
    done(player, Deed.Build, id);
    if (BUILDINGS.get(id)!.population > 0) tellPeople(player, BUILDINGS.get(id)!.population);
    return { chManorExper: Math.max(0, exp) };
  }
  const start = timeIn(player.server.clock);
  const end = start + buildTime * 1000;
  building.work = { start, end };
  return { startTime: seconds(start), endTime: seconds(end) };
}

/** Error codes: 1 unknown building, 2 not finished, 3 items short. */
function confirm(player: Player, id: number, pos: Pos): MessageFields<'manage_build', 'S2C_BUILD_REWARD'> {
  const building = at(player, id, pos);
  const row = BUILDINGS.get(id);
  if (!building || !row) return { errCode: 1 };
  if (!building.work || !isOver(player.server.clock, building.work.end)) return { errCode: 2 };
  if (!spend(player, goodsIn(row.additionalMaterials))) return { errCode: 3 };
  delete building.work;
  const count = player.data('land').buildings.filter((one) => one.id === id).length;
  const exp = Math.max(0, stepOf(id, count)?.exp ?? 0);
  gainExperience(player, exp);
  done(player, Deed.Build, id);
  if (row.buildType === HOUSE || row.buildType === COMMUNITY) tellPeople(player, row.population);
  return { chManorExper: exp };
}

// ---- land

function openLand(player: Player, id: number, withGold: boolean): number {
  const { plots, opening } = player.data('land');
  if (PLOTS.get(id)?.openingMode !== FOR_SALE) return 1;
  if (plots.includes(id)) return 8;
  if (opening.some((one) => one.id === id)) return 7;
  const step = stepOf('land', plots.length + opening.length + 1);
  if (!step) return 2;
  // Gold bars unlock land at any level.
  if (!withGold && levelOf(player) < step.needManorLv) return 3;
  if (!withGold && peopleOf(player).populationUp < step.needPeopleUp) return 4;
  if (!spend(player, goodsIn(withGold ? step.goldCash : step.buildCash))) return 5;
  const start = timeIn(player.server.clock);
  opening.push({ id, start, end: start + step.buildTime * 1000 });
  return 0;
}

function finishLand(player: Player, id: number): number {
  const land = player.data('land');
  const plot = land.opening.find((one) => one.id === id);
  if (!plot) return land.plots.includes(id) ? 6 : 1;
  if (!isOver(player.server.clock, plot.end)) return 7;
  const step = stepOf('land', land.plots.length + land.opening.length);
  land.opening = land.opening.filter((one) => one !== plot);
  land.plots.push(id);
  gainExperience(player, step?.exp ?? 0);
  done(player, Deed.Land);
  return 0;
}

function hurryLand(player: Player, id: number, isFree: boolean, watchVideo: boolean): number {
  const plot = player.data('land').opening.find((one) => one.id === id);
  if (!plot) return 1;
  if (plot.end <= player.server.clock.now()) return 6;
  const end = speedUp(player, { kind: BUILDING, index: LAND, end: plot.end }, { isFree, watchVideo });
  if (end === NoSpeedUp.TooDear) return 5;
  if (end === NoSpeedUp.NoneLeft) return 9;
  plot.end = end;
  return 0;
}

// ---- moving

type Move = { buildId: number; oldPos: Pos; newPos: Pos; direction: number };

/** Moves all of the buildings or, if one does not fit, none. */
function move(player: Player, moves: readonly Move[]): boolean {
  const land = player.data('land');
  /** Crops, mills and barns are stored by the cell of their building. */
  const inside: Record<string, unknown>[] = [player.data('crops'), player.data('mills'), player.data('barns')];
  const before = structuredClone({ buildings: land.buildings, inside });
  const items = itemsOn(player);
  if (moves.every((one) => moveOne(player, one, items))) return true;
  land.buildings = before.buildings;
  inside.forEach((kept, i) => {
    for (const key of Object.keys(kept)) delete kept[key];
    Object.assign(kept, before.inside[i]);
  });
  return false;
}

/** `items`: the building on each cell, updated by the move. */
function moveOne(player: Player, { buildId, oldPos, newPos, direction }: Move, items: Map<string, Building>): boolean {
  const building = at(player, buildId, oldPos);
  if (!building || !newPos) return false;
  const target: Building = { id: buildId, m: newPos.posX, n: newPos.posY, ...(direction === 90 && { turned: true }) };
  if (!fits(player, target, building, items)) return false;
  for (const [m, n] of cellsOf(rectOf(building))) items.delete(cellKey(m, n));
  for (const [m, n] of cellsOf(rectOf(target))) items.set(cellKey(m, n), building);
  moveCrop(player, cellKey(building.m, building.n), cellKey(target.m, target.n));
  moveMill(player, cellKey(building.m, building.n), cellKey(target.m, target.n));
  moveBarn(player, cellKey(building.m, building.n), cellKey(target.m, target.n));
  delete building.turned;
  Object.assign(building, target);
  return true;
}

function sell(player: Player, building: Building): MessageFields<'manage_build', 'S2C_BUILD_OPERATE'> {
  const reward = goodsIn(BUILDINGS.get(building.id)!.sell);
  if (reward.length === 0) return { errCode: 2 };
  const land = player.data('land');
  land.buildings = land.buildings.filter((one) => one !== building);
  award(player, reward);
  return { buildId: building.id, sale: { reward: onWire(reward) } };
}

function operate(
  player: Player,
  id: number,
  pos: Pos,
  { direction, kind }: { direction: number; kind: number },
): MessageFields<'manage_build', 'S2C_BUILD_OPERATE'> {
  const isPlaced = kind === SELL || kind === STORE;
  const building = isPlaced
    ? at(player, id, pos)
    : player.data('land').buildings.find((one) => one.id === id && one.stored);
  if (!building || !pos || BUILDINGS.get(id)?.buildType !== DECORATION) return { errCode: 1 };
  if (isPlaced) moveCrop(player, cellKey(building.m, building.n));
  if (kind === SELL) return sell(player, building);
  if (kind === STORE) building.stored = true;
  else {
    const target: Building = { id, m: pos.posX, n: pos.posY, ...(direction === 90 && { turned: true }) };
    if (!fits(player, target)) return { errCode: 1 };
    delete building.stored;
    delete building.turned;
    Object.assign(building, target);
  }
  return { buildId: id };
}

export const buildings: Module = (server) => {
  server.on('manage_build', {
    C2S_BUILD(player, { buildId, pos, direction }) {
      const answer = build(player, buildId, pos, direction);
      tellBeauty(player);
      return say('manage_build', 'S2C_BUILD', answer);
    },

    C2S_BUILD_SPEED(player, { buildId, pos, isFree, watchVideo }) {
      const work = at(player, buildId, pos)?.work;
      if (!work || work.end <= server.clock.now()) return say('manage_build', 'S2C_BUILD_SPEED', { errCode: 1 });
      const end = speedUp(player, { kind: BUILDING, index: buildId, end: work.end }, { isFree, watchVideo });
      if (end === NoSpeedUp.TooDear) return say('manage_build', 'S2C_BUILD_SPEED', { errCode: 2 });
      if (end === NoSpeedUp.NoneLeft) return say('manage_build', 'S2C_BUILD_SPEED', { errCode: 3 });
      work.end = end;
      return say('manage_build', 'S2C_BUILD_SPEED', { endTime: seconds(end) });
    },

    C2S_BUILD_REWARD: (player, { buildId, pos }) =>
      say('manage_build', 'S2C_BUILD_REWARD', confirm(player, buildId, pos)),

    C2S_LAND_EXTEND_HANDLE(player, { id, handleType, isFree, watchVideo }) {
      const work: Record<number, () => number> = {
        [Land.Open]: () => openLand(player, id, false),
        [Land.OpenWithGold]: () => openLand(player, id, true),
        [Land.SpeedUp]: () => hurryLand(player, id, isFree, watchVideo),
        [Land.Finish]: () => finishLand(player, id),
      };
      const errCode = work[handleType]?.() ?? 1;
      const plot = player.data('land').opening.find((one) => one.id === id);
      const landInfo = {
        id,
        state: plot ? 1 : 2,
        startTime: seconds(plot?.start ?? 0),
        endTime: seconds(plot?.end ?? 0),
      };
      return say('manage_build', 'S2C_LAND_EXTEND_HANDLE', { errCode, handleType, ...(errCode === 0 && { landInfo }) });
    },

    C2S_SAVE_NEW_POSTION(player, { buildList, terrainList, roadList }) {
      const isDone = buildList.length > 0 ? move(player, buildList) : paint(player, terrainList, roadList);
      return say('manage_build', 'S2C_SAVE_NEW_POSTION', { errCode: isDone ? 0 : 1 });
    },

    C2S_BUILD_OPERATE(player, { buildId, pos, direction, operate: kind }) {
      const answer = operate(player, buildId, pos, { direction, kind });
      if (!answer.errCode) rearranged(player, buildId);
      tellBeauty(player);
      return say('manage_build', 'S2C_BUILD_OPERATE', answer);
    },
  });
};
