// All factories of the player's own farm. The server sends their state; the client then counts the time itself.

import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { shallow } from '#client/framework/reactive/react-index.ts';
import { XObject } from '#client/framework/x-object.ts';
import { claim, type Granted, read, type Refusals } from '#client/src/net/ask.ts';
import type { Message, MessageFields, MessageName, RequestName } from '#protocol/messages.ts';
import { manorFacPosConfigTable } from '../../../generated/ManorFacPosConfigTable/ManorFacPosConfigTable.ts';
import { manorFactoryConfigTable } from '../../../generated/ManorFactoryConfigTable/ManorFactoryConfigTable.ts';
import { type Mill, settle } from './production.ts';

declare global {
  interface ApcMembers {
    manorFeedMill?: ManorFeedMill;
  }
}

type Family = 'manage_factory_cmd';
type Home = NonNullable<Message<Family, 'S2C_FACTORY_HALL'>['factoryInfo']>;
type Pos = { posX: number; posY: number };
interface Known extends Pos {
  factoryInfo: Home | null;
}

/** State of a production slot. */
export enum FeedMillBoxState {
  Idle,
  WaitingProcess,
  InProcess,
  /** Not bought yet. */
  Unlocked,
}

export interface Box {
  /** Slot number, from 1. */
  posIndex: number;
  state: FeedMillBoxState;
  productId: number;
  /** Server time in seconds; 0 while it waits. */
  eTime: number;
  needTime: number;
}

const SPEED_UP = 4;
const COLLECT = 5;
const NO_GOLD = '货币不足!';
const NO_ROOM = '仓库不够存放!';
const NO_MATERIALS = '物品不足!';
/** Error codes that tell what the farmer is short of. */
export const Lack = { goldForPlace: 2, goldForSpeed: 5, materials: 5, room: 3, roomForAll: 4 } as const;

/** Messages by error code. */
const ERRORS = {
  S2C_FACTORY_PRODUCE: { 1: '生产位达到上限!', 2: NO_GOLD },
  S2C_FACTORY_FORAGE: {
    1: '对象丢失!',
    2: '没有生产位置!',
    3: '生产物品参数错误!',
    4: '庄园等级不足!',
    5: NO_MATERIALS,
  },
  S2C_FACTORY_SPEED: {
    1: '对象错误!',
    2: '已结束生产!',
    4: '免费次数已用完成!',
    5: NO_GOLD,
  },
  S2C_FACTORY_HARVEST: { 1: '该地块没有饲料!', 2: '时间还没到!', 3: NO_ROOM },
  S2C_FACTORYS_OPERATION: {
    1: '无加速对象!',
    2: '储藏队列已满!',
    3: NO_MATERIALS,
    4: NO_ROOM,
    5: '无可收获物品!',
  },
} satisfies Partial<Record<MessageName<Family>, Refusals>>;
type Answer = keyof typeof ERRORS;

const keyOf = ({ posX, posY }: Pos): string => `${posX},${posY}`;

const millFrom = ({ storageUp, fInfo, pInfo }: Home): Mill => ({
  slots: pInfo.length,
  room: storageUp,
  orders: pInfo
    .filter(({ productId }) => productId > 0)
    .sort((a, b) => a.posIndex - b.posIndex)
    .map(({ productId, needTime, eTime }) => ({ product: productId, seconds: needTime, end: Number(eTime) })),
  store: fInfo.map(({ posIndex, productId }) => ({ place: posIndex, product: productId })),
});

export class ManorFeedMill extends XObject {
  /** By the cell of the factory. Effects that read an entry follow its changes. */
  @shallow mills = new Map<string, Mill>();

  /** The factory whose dialog is open. */
  private current: { factoryId: number; pos: Pos } | null = null;

  init(factories: readonly Known[]): void {
    for (const { posX, posY, factoryInfo } of factories) if (factoryInfo) this.take({ posX, posY }, factoryInfo);
  }

  private take(pos: Pos, info: Home): void {
    this.mills.set(keyOf(pos), millFrom(info));
    this.retainer.schedule(this.updatePructionState, 1);
  }

  /** Moves finished products into the store and starts the next ones. */
  readonly updatePructionState = (): void => {
    const now = farm.manor?.serverTime ?? 0;
    for (const [key, mill] of this.mills) if (settle(mill, now)) this.mills.set(key, { ...mill });
  };

  stopTimeWork(): void {
    this.retainer.unscheduleAll();
    this.mills.clear();
  }

  /** The factory was moved. */
  updateFeedFactoryKey({ oldPos, newPos }: { oldPos: Pos; newPos: Pos }): void {
    const mill = this.mills.get(keyOf(oldPos));
    this.mills.delete(keyOf(oldPos));
    if (mill) this.mills.set(keyOf(newPos), mill);
  }

  get(pos: Pos): Mill | undefined {
    return this.mills.get(keyOf(pos));
  }

  // ---- the open factory

  clearCurFeedFactoryKey(): void {
    this.current = null;
  }

  private get currentMill(): Mill | undefined {
    return this.current ? this.get(this.current.pos) : undefined;
  }

  /** Its production slots by number. */
  get boxQueue(): Map<number, Box> {
    const { currentMill: mill, current } = this;
    if (!mill || !current) return new Map();
    return new Map(
      manorFacPosConfigTable.getProductPosFormFactory(current.factoryId).map((_, i) => {
        const { product = 0, end = 0, seconds = 0 } = mill.orders[i] ?? {};
        const made = end > 0 ? FeedMillBoxState.InProcess : FeedMillBoxState.WaitingProcess;
        const empty = i < mill.slots ? FeedMillBoxState.Idle : FeedMillBoxState.Unlocked;
        const state = product > 0 ? made : empty;
        return [i + 1, { posIndex: i + 1, state, productId: product, eTime: end, needTime: seconds }];
      }),
    );
  }

  /** @outside */
  getIdleBox(): Box | undefined {
    return [...this.boxQueue.values()].find(({ state }) => state === FeedMillBoxState.Idle);
  }
  /** The last slot that is bought. @outside */
  getLastIdleBox(): Box | undefined {
    return [...this.boxQueue.values()].findLast(({ state }) => state !== FeedMillBoxState.Unlocked);
  }
  /** The slot that is for sale. @outside */
  getFirstUnlockBox(): Box | undefined {
    return [...this.boxQueue.values()].find(({ state }) => state === FeedMillBoxState.Unlocked);
  }
  /** True if its store has room. @outside */
  isCanProduction(): boolean {
    const { currentMill: mill } = this;
    return mill !== undefined && mill.store.length < mill.room;
  }

  // ---- materials

  /** Materials that the warehouse has too few of, each with the full amount that the product needs. */
  rawMaterialsPurchased(product: number): { id: number; cnt: number }[] {
    const { productCost = [] } = manorFactoryConfigTable.getProductFormId(product) ?? {};
    return productCost
      .filter(([id, cnt]) => (farm.player?.warehouse.get(id).count ?? 0) < cnt)
      .map(([id, cnt]) => ({ id, cnt }));
  }
  /** @outside */
  isFeedMaterialEnough(product: number): boolean {
    return this.rawMaterialsPurchased(product).length === 0;
  }

  // ---- requests

  private ask<S extends RequestName<Family>, G extends Answer>(
    name: S,
    fields: MessageFields<Family, S>,
    answer: G,
  ): Promise<Granted<Message<Family, G>>> {
    return claim<Family, S, G>('manage_factory_cmd', [name, answer], fields, ERRORS[answer]);
  }

  /** Opens this factory: `boxQueue` and the other getters now refer to it. */
  getFeedMillInfo(factoryId: number, pos: Pos): Promise<Granted<unknown>> {
    this.current = { factoryId, pos };
    return this.fetch(factoryId, pos);
  }

  private async fetch(factoryId: number, pos: Pos): Promise<Granted<unknown>> {
    const names = ['C2S_FACTORY_HALL', 'S2C_FACTORY_HALL'] as const;
    const reply = await read('manage_factory_cmd', names, { factoryId, pos });
    if (reply.ok && reply.value.factoryInfo) this.take(pos, reply.value.factoryInfo);
    return reply;
  }

  /** Waits for the request and then fetches the factory's new state. */
  private async change(factoryId: number, pos: Pos, asking: Promise<Granted<unknown>>): Promise<Granted<unknown>> {
    const done = await asking;
    if (done.ok) await this.fetch(factoryId, pos);
    return done;
  }

  addTask(factoryId: number, pos: Pos, productId: number) {
    return this.change(
      factoryId,
      pos,
      this.ask('C2S_FACTORY_FORAGE', { factoryId, pos, productId }, 'S2C_FACTORY_FORAGE'),
    );
  }

  openProducBox(factoryId: number, pos: Pos) {
    return this.change(factoryId, pos, this.ask('C2S_FACTORY_PRODUCE', { factoryId, pos }, 'S2C_FACTORY_PRODUCE'));
  }

  speedUpProduction(factoryId: number, pos: Pos) {
    const eTime = this.get(pos)?.orders[0]?.end ?? 0;
    const fields = { factoryId, pos: { ...pos, eTime }, isFree: 1 };
    return this.change(factoryId, pos, this.ask('C2S_FACTORY_SPEED', fields, 'S2C_FACTORY_SPEED'));
  }

  /**
   * Finishes the current products of these factories at once. `eTime` is when each would be done. The reply also comes as a
   * push, which updates the factories.
   */
  speedUpAll(factorys: readonly { factoryId: number; poss: (Pos & { eTime: number })[] }[]) {
    const fields = { operationType: SPEED_UP, factorys: [...factorys] };
    return this.ask('C2S_FACTORYS_OPERATION', fields, 'S2C_FACTORYS_OPERATION');
  }

  harvest(factoryId: number, pos: Pos, posIndex: number) {
    const fields = { factoryId, pos, posIndex };
    return this.change(factoryId, pos, this.ask('C2S_FACTORY_HARVEST', fields, 'S2C_FACTORY_HARVEST'));
  }

  commandOneHarvest(factoryId: number, pos: Pos) {
    const fields = { operationType: COLLECT, factorys: [{ factoryId, poss: [pos] }] };
    return this.change(factoryId, pos, this.ask('C2S_FACTORYS_OPERATION', fields, 'S2C_FACTORYS_OPERATION'));
  }
}

export const manorFeedMill = new ManorFeedMill();

apc.defineVar('manorFeedMill', manorFeedMill);
