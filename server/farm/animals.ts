// Chickens, cows and sheep: they give a product some time after they are fed.

import { Work } from '#client/forServer/farm.ts';
import { KnowledgeID } from '#client/forServer/tables.ts';
import { isOver, MINUTE_MS, seconds, timeIn } from '../clock.ts';
import { award, hasRoom, spend } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { quickened } from '../privileges.ts';
import type { Module } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { gainExperience } from './experience.ts';
import { knowledgeEffect } from './knowledge.ts';
import { buildingAt, cellKey, distinct } from './land.ts';
import { ANIMAL_FARM, NoSpeedUp, speedUp } from './speedUps.ts';
import { ANIMALS, goodsIn, TROUGHS } from './tables.ts';

interface Animal {
  trough: number;
  /** In milliseconds; 0 while the animal is hungry. */
  end: number;
}

declare global {
  interface AccountSections {
    /** By the barn's cell on the farm. */
    barns: Record<string, Animal[]>;
  }
}

type Pos = { posX: number; posY: number } | null;

const HUNGRY = 1;
const EATING = 2;
const READY = 5;
const SPEED_UP = 4;
const COLLECT = 5;

/** Kind of barn → the troughs whose animals come with it. */
const FREE = new Map(
  [...ANIMALS.keys()].map((id) => [
    id,
    TROUGHS.filter(({ animalType, price }) => animalType === id && price.length === 0).map(({ buyId }) => buyId),
  ]),
);

/** Undefined if there is no such barn or it is under construction. */
function barnOf(player: Player, id: number, pos: Pos): Animal[] | undefined {
  const building = pos && buildingAt(player, pos.posX, pos.posY, id);
  if (!building || building.work || !ANIMALS.has(id)) return undefined;
  const barn = (player.data('barns')[cellKey(building.m, building.n)] ??= []);
  for (const trough of FREE.get(id)!) if (!barn.some((one) => one.trough === trough)) barn.push({ trough, end: 0 });
  return barn;
}

function record(player: Player, { trough, end }: Animal) {
  const state = end === 0 ? HUNGRY : isOver(player.server.clock, end) ? READY : EATING;
  return { posIndex: trough, state, endTime: seconds(end) };
}

export const barnsOf = (player: Player) =>
  player.data('land').buildings.flatMap(({ id, m, n }) => {
    const barn = barnOf(player, id, { posX: m, posY: n });
    return barn ? [{ buildId: id, posX: m, posY: n, animalInfo: barn.map((one) => record(player, one)) }] : [];
  });

export function moveBarn(player: Player, from: string, to: string): void {
  const barns = player.data('barns');
  const barn = barns[from];
  delete barns[from];
  if (barn) barns[to] = barn;
}

function buy(player: Player, id: number, pos: Pos, trough: number): number {
  const barn = barnOf(player, id, pos);
  const place = TROUGHS.find(({ animalType, buyId }) => animalType === id && buyId === trough);
  if (!barn || !place || barn.some((one) => one.trough === trough)) return 1;
  if (!spend(player, goodsIn(place.price))) return 2;
  barn.push({ trough, end: 0 });
  return 0;
}

function feed(player: Player, id: number, animal: Animal): number {
  const row = ANIMALS.get(id)!;
  if (animal.end !== 0) return 3;
  if (!spend(player, goodsIn(row.feedCost))) return 4;
  const learned = knowledgeEffect(player, KnowledgeID.AnimalKnowledge);
  animal.end = timeIn(player.server.clock, quickened(player, Work.Feeding, row.feedtime * MINUTE_MS, learned));
  done(player, Deed.Feed, id);
  return 0;
}

function collect(player: Player, id: number, animal: Animal): number {
  const row = ANIMALS.get(id)!;
  if (animal.end === 0 || !isOver(player.server.clock, animal.end)) return 3;
  const goods = goodsIn(row.harvest);
  if (!hasRoom(player, goods)) return 6;
  animal.end = 0;
  award(player, goods);
  gainExperience(player, row.manorExp);
  return 0;
}

function hurry(player: Player, id: number, animal: Animal, how: { isFree: boolean; watchVideo: boolean }): number {
  if (animal.end <= player.server.clock.now()) return 3;
  const end = speedUp(player, { kind: ANIMAL_FARM, index: id, end: animal.end }, how);
  if (end === NoSpeedUp.TooDear) return 5;
  if (end === NoSpeedUp.NoneLeft) return 7;
  animal.end = end;
  return 0;
}

export const animals: Module = (server) => {
  server.keep('barns', () => ({}));

  server.on('manage_animal_cmd', {
    C2S_FARM_ANIMAL_INFO(player, { buildId, pos }) {
      const barn = barnOf(player, buildId, pos);
      const answer = barn ? { animalsInfo: barn.map((one) => record(player, one)) } : { errCode: 1 };
      return say('manage_animal_cmd', 'S2C_FARM_ANIMAL_INFO', { buildId, ...answer });
    },

    C2S_BUY_ANIMAL: (player, { buildId, pos, buyId }) =>
      say('manage_animal_cmd', 'S2C_BUY_ANIMAL', { errCode: buy(player, buildId, pos, buyId) }),

    C2S_ANIMAL_OPERATION(player, { buildId, pos, posIndex, operationType, isFree, watchVideo }) {
      const animal = barnOf(player, buildId, pos)?.find(({ trough }) => trough === posIndex);
      if (!animal) return say('manage_animal_cmd', 'S2C_ANIMAL_OPERATION', { errCode: 1 });
      const work: Record<number, () => number> = {
        1: () => feed(player, buildId, animal),
        2: () => hurry(player, buildId, animal, { isFree, watchVideo }),
        3: () => collect(player, buildId, animal),
      };
      const errCode = work[operationType]?.() ?? 3;
      return say('manage_animal_cmd', 'S2C_ANIMAL_OPERATION', { errCode, animalInfo: record(player, animal) });
    },

    C2S_ANIMAL_BATCH_OPERATION(player, { operationType, animals: farms }) {
      let refusal = operationType === COLLECT ? 2 : 1;
      const changed = distinct(farms).flatMap(({ buildId, pos, freeIndex, notFreeIndex }) => {
        const codes = (barnOf(player, buildId, pos) ?? []).map((animal) => {
          if (operationType === COLLECT) return collect(player, buildId, animal);
          const isFree = freeIndex.includes(animal.trough);
          if (operationType !== SPEED_UP || (!isFree && !notFreeIndex.includes(animal.trough))) return 3;
          return hurry(player, buildId, animal, { isFree, watchVideo: false });
        });
        if (codes.includes(5)) refusal = 3;
        if (codes.includes(6)) refusal = 4;
        const animalsInfo = (barnOf(player, buildId, pos) ?? []).map((one) => record(player, one));
        return codes.includes(0) ? [{ buildId, pos, animalsInfo }] : [];
      });
      const errCode = changed.length > 0 ? 0 : refusal;
      return say('manage_animal_cmd', 'S2C_ANIMAL_BATCH_OPERATION', {
        errCode,
        operationType,
        animalHomeInfo: changed,
      });
    },
  });
};
