// The animals of the player's own farm, by the building that they live in.

import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { shallow } from '#client/framework/reactive/react-index.ts';
import { ok } from '#client/framework/shared/task/result.ts';
import { XObject } from '#client/framework/x-object.ts';
import { claim, type Granted, read, type Refusals } from '#client/src/net/ask.ts';
import { animalBreedingConfigTable } from '../../../generated/AnimalBreedingConfigTable/AnimalBreedingConfigTable.ts';

declare global {
  interface ApcMembers {
    manorFarm: ManorFarm;
  }
}

/** Values that the server sends. */
export enum AnimalState {
  HUNGER = 1,
  EAT = 2,
  PRODUCE_FINISH = 5,
  TIRED,
}

export interface Animal {
  /** Number of its trough, from 1. */
  pos: number;
  state: AnimalState;
  /** Server time in seconds. */
  endTime: number;
}

export interface Barn {
  buildId: number;
  pos: { posX: number; posY: number };
}

/** Troughs to speed up, for free and for gold bars. */
export interface BatchBarn extends Barn {
  freeIndex: number[];
  notFreeIndex: number[];
}

export type Lacks = Readonly<Record<number, 'feed' | 'gold' | 'room'>>;

interface AnimalRecord {
  posIndex: number;
  state: number;
  endTime: number | { toString(): string };
}

const COLLECT_ALL = 5;
const NO_GOLD = '货币不足';
const NO_ROOM = '仓库负重上限';
const ERRORS: Refusals = {
  1: '动物不存在',
  2: '配置数据不存在',
  3: '当前状态不可操作',
  4: '饲料不足',
  5: NO_GOLD,
  6: NO_ROOM,
  7: '免费加速次数已用完',
};
const BATCH_ERRORS: Refusals = { 1: '无可加速的', 2: '无可收获的', 3: NO_GOLD, 4: NO_ROOM };
/** What the farmer is short of, by request and error code. */
export const LACKS = {
  buy: { 2: 'gold' },
  operate: { 4: 'feed', 5: 'gold', 6: 'room' },
  batch: { 3: 'gold', 4: 'room' },
} satisfies Record<string, Lacks>;

const keyOf = ({ posX, posY }: Barn['pos']): string => `${posX},${posY}`;
const animalFrom = ({ posIndex, state, endTime }: AnimalRecord): Animal => ({
  pos: posIndex,
  state,
  endTime: Number(endTime),
});

export class ManorFarm extends XObject {
  /** By the cell of the building. Effects that read an entry follow its changes. */
  @shallow animalList = new Map<string, readonly Animal[]>();

  init(farms: readonly { posX: number; posY: number; animalInfo: readonly AnimalRecord[] }[]): void {
    for (const { animalInfo, ...pos } of farms) this.take(pos, animalInfo);
  }

  private take(pos: Barn['pos'], animals: readonly AnimalRecord[]): void {
    const sorted = animals.map(animalFrom).sort((a, b) => a.pos - b.pos);
    this.animalList.set(keyOf(pos), sorted);
    this.retainer.schedule(this.tick, 1);
  }

  private readonly tick = (): void => {
    const now = farm.manor?.serverTime ?? 0;
    const isDone = ({ state, endTime }: Animal): boolean => state === AnimalState.EAT && endTime <= now;
    for (const [key, animals] of this.animalList) {
      if (!animals.some(isDone)) continue;
      const next = animals.map((one) => (isDone(one) ? { ...one, state: AnimalState.PRODUCE_FINISH } : one));
      this.animalList.set(key, next);
    }
  };

  clear(): void {
    this.retainer.unscheduleAll();
    this.animalList.clear();
  }

  /** The building was moved. */
  moveBarn({ oldPos, newPos }: { oldPos: Barn['pos']; newPos: Barn['pos'] }): void {
    const animals = this.animalList.get(keyOf(oldPos));
    this.animalList.delete(keyOf(oldPos));
    if (animals) this.animalList.set(keyOf(newPos), animals);
  }

  get(pos: Barn['pos']): readonly Animal[] {
    return this.animalList.get(keyOf(pos)) ?? [];
  }

  async commandFarmInfo({ buildId, pos }: Barn): Promise<Granted<null>> {
    const names = ['C2S_FARM_ANIMAL_INFO', 'S2C_FARM_ANIMAL_INFO'] as const;
    const reply = await read('manage_animal_cmd', names, { buildId, pos });
    if (!reply.ok) return reply;
    this.take(pos, reply.value.animalsInfo);
    return ok(null);
  }

  async commandBuy(barn: Barn, buyId: number): Promise<Granted<null>> {
    const isFull = `${animalBreedingConfigTable.get(barn.buildId)?.animalName}的数量达到上限`;
    const refusals = { 1: isFull, 2: NO_GOLD };
    const names = ['C2S_BUY_ANIMAL', 'S2C_BUY_ANIMAL'] as const;
    const bought = await claim('manage_animal_cmd', names, { ...barn, buyId }, refusals);
    return bought.ok ? this.commandFarmInfo(barn) : bought;
  }

  /** `operationType`: 1 feeds, 2 speeds up, 3 collects. */
  async commandOperation(
    barn: Barn,
    posIndex: number,
    operationType: 1 | 2 | 3,
    { isFree = false, watchVideo = false } = {},
  ): Promise<Granted<null>> {
    const fields = { ...barn, posIndex, operationType, isFree, watchVideo };
    const names = ['C2S_ANIMAL_OPERATION', 'S2C_ANIMAL_OPERATION'] as const;
    const done = await claim('manage_animal_cmd', names, fields, ERRORS);
    return done.ok ? this.commandFarmInfo(barn) : done;
  }

  /** `operationType`: 4 speeds up the given troughs, 5 collects everything that is ready. */
  async commandBatch(operationType: 4 | 5, animals: readonly BatchBarn[]): Promise<Granted<null>> {
    const fields = { operationType, animals: [...animals] };
    const names = ['C2S_ANIMAL_BATCH_OPERATION', 'S2C_ANIMAL_BATCH_OPERATION'] as const;
    const done = await claim('manage_animal_cmd', names, fields, BATCH_ERRORS);
    if (!done.ok) return done;
    for (const { pos, animalsInfo } of done.value.animalHomeInfo) if (pos) this.take(pos, animalsInfo);
    return ok(null);
  }

  commandOneHarvest(barn: Barn): Promise<Granted<null>> {
    return this.commandBatch(COLLECT_ALL, [{ ...barn, freeIndex: [], notFreeIndex: [] }]);
  }
}

export const manorFarm = new ManorFarm();

apc.defineVar('manorFarm', manorFarm);
