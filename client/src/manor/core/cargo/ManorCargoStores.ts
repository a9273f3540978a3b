// The order board of the cargo station: customers' orders and today's deliveries.

import { farm } from '#client/core/data/farm.ts';
import type { RowOf } from '#client/framework/config/ConfigType.ts';
import { shallow, val } from '#client/framework/reactive/react-index.ts';
import { XObject } from '#client/framework/x-object.ts';
import { ask, claim, type Refusals, request } from '#client/src/net/ask.ts';
import type { Message, MessageFields, MessageName, RequestName } from '#protocol/messages.ts';
import { stationOrderDayConfigTable } from '../../../generated/StationOrderDayConfigTable/StationOrderDayConfigTable.ts';
import type { StationOrderDayConfigType } from '../../../generated/StationOrderDayConfigTable/StationOrderDayConfigType.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';
import { askForRoom } from '../warehouse/askForRoom.ts';
import { countDataType } from './ManorCargoStoresType.ts';

export enum OrderStatus {
  Standby = 1,
  /** The truck is delivering it. */
  Transport,
  Complete,
  /** The next order appears when the waiting time is over. */
  Refresh,
}

export enum Handle {
  Deliver = 3,
  Discard,
}

type Family = 'station_cmd';
export type Station = NonNullable<Message<Family, 'S2C_STATION_MAIN_INFO'>['stationInfo']>;
type OrderRecord = Station['orders'][number];

interface Goods {
  id: number;
  cnt: number;
}

export interface Order {
  id: number;
  status: number;
  needItems: readonly Goods[];
  rewards: readonly Goods[];
  /** Server time in seconds at which the next order replaces this one. */
  endTime: number;
  /** Id of the customer's portrait. */
  headId: string;
}

const HEADS = [1, 2].flatMap((sex) => Array.from({ length: 10 }, (_, i) => `${sex}${String(i + 1).padStart(2, '0')}`));
/** Customer names, one for each portrait. */
const NAMES =
  '西蒙 小林 阿乐 小满 阿禾 小安 阿木 小米 阿宁 小川 阿星 小舟 阿年 小北 阿晴 小南 阿朵 小麦 阿云 小夏'.split(' ');
export const customerOf = ({ headId }: Order): string => NAMES[HEADS.indexOf(headId)] ?? '';

const NO_ROOM = '仓库已达上限';
const REFUSALS = {
  S2C_STATION_UPLEVEL: { 1: '未解锁', 2: '不满足条件', 3: '已达到上限' },
  S2C_STATION_ORDER_HANDLE: {
    1: '无可用货车',
    2: '物品不足',
    3: '订单不存在',
    4: '订单状态错误',
    5: '操作错误',
    6: '完成订单数量达到上限',
    7: NO_ROOM,
  },
  S2C_BUY_TRUCK: { 1: '建筑条件不满足', 2: '物品不足', 3: '货车数量已达上限' },
  S2C_REFRESH_ADDSPEED: { 1: '金条不足', 2: '订单状态错误', 3: '刷新数据不存在', 4: '加速次数上限' },
  S2C_RET_DAY_ORDER_REWARD: { 1: '配置缺失', 2: '已领取', 3: '不满足领取条件', 4: NO_ROOM },
} satisfies Partial<Record<MessageName<Family>, Refusals>>;

const goodsFrom = (list: OrderRecord['needItems']): Goods[] =>
  list.map(({ id, cnt }) => ({ id: Number(id), cnt: Number(cnt) }));

const isWaiting = ({ status }: Order): boolean => status === OrderStatus.Refresh;

function orderFrom({ id, status, needItems, rewards, ingTime }: OrderRecord, others: readonly Order[]): Order {
  return {
    id,
    status,
    needItems: goodsFrom(needItems),
    rewards: goodsFrom(rewards),
    endTime: status === OrderStatus.Refresh ? (farm.manor?.serverTime ?? 0) + ingTime : 0,
    headId: headOf(id, others),
  };
}

/**
 * Picks a portrait from the order's id, so that it stays the same. Orders on the board share one only when all are in use.
 */
function headOf(id: number, others: readonly Order[]): string {
  const free = HEADS.filter((head) => !others.some(({ headId }) => headId === head));
  const heads = free.includes(HEADS[id % HEADS.length]!) || free.length === 0 ? HEADS : free;
  return heads[id % heads.length]!;
}

export class ManorCargoStores extends XObject {
  @val cargoStoreLv = 1;
  @val orderCompleteNum = 0;
  @val vanRestNum = 1;
  @val vanNum = 1;
  @val vanMaxNum = 1;
  /** Orders that can be delivered come first. */
  @shallow ordersNew: readonly Order[] = [];
  /** Used and allowed actions of the day, by `countDataType`. */
  @shallow counts: Readonly<Record<number, readonly number[]>> = {};
  /** Ids of the daily rewards that were claimed. */
  @shallow staDayReward: readonly number[] = [];
  /** Number of orders that can be delivered now. */
  @val deliveryOrderNum = 0;
  /** While the truck animation plays, no other order can be sent. */
  @val isPlayTruckAnimation = false;

  get progressRewardData(): readonly RowOf<StationOrderDayConfigType>[] {
    return stationOrderDayConfigTable.getDataList();
  }
  get orderMaxNum(): number {
    return stationOrderDayConfigTable.getMaxDailyOrders();
  }

  // ---- the board

  /** Takes over the station's record from the server. Null while the farm has no station. */
  initDeliveryOrderNum(station: Station | null | undefined): void {
    if (!station) return;
    const [inUse = 0, owned = 1, most = 1] = station.trucks;
    this.cargoStoreLv = station.stationLv;
    [this.vanRestNum, this.vanNum, this.vanMaxNum] = [owned - inUse, owned, most];
    this.orderCompleteNum = station.countInfo[0]?.vals[0] ?? 0;
    this.setCountInfo(station.countInfo);
    this.staDayReward = station.staDayReward;
    this.setOrdersInfoNew(station.orders);
  }

  async initBuildedDeliveryOrderNum(): Promise<void> {
    this.initDeliveryOrderNum(await this.getCargoStoresData());
  }

  private setCountInfo(reply: Station['countInfo']): void {
    this.counts = Object.fromEntries(reply.map(({ id, vals }) => [id, vals]));
  }

  /** Used and allowed actions of the day. */
  getCountData(id: countDataType): readonly number[] {
    return this.counts[id] ?? [];
  }

  private setCountData(id: countDataType, used: number): void {
    this.counts = { ...this.counts, [id]: [used, ...this.getCountData(id).slice(1)] };
  }

  removeAllInfo(): void {
    this.retainer.unscheduleAll();
    this.ordersNew = [];
    this.updateDeliveryOrderNum();
  }

  private setOrdersInfoNew(reply: readonly OrderRecord[]): void {
    const orders: Order[] = [];
    for (const order of reply) orders.push(orderFrom(order, orders));
    this.sort(orders);
  }

  /** Replaces an order by its id, because the board may have been sorted again since the request. */
  private setOrdersOneInfoNew(order: OrderRecord, replaced: number): void {
    const at = this.ordersNew.findIndex(({ id }) => id === replaced);
    if (at < 0) return;
    const others = this.ordersNew.toSpliced(at, 1);
    this.sort(others.toSpliced(at, 0, orderFrom(order, others)));
  }

  private sort(orders: readonly Order[]): void {
    this.ordersNew = orders.toSorted((a, b) => Number(this.isInStock(b)) - Number(this.isInStock(a)));
    this.updateDeliveryOrderNum();
    if (orders.some(isWaiting)) this.retainer.schedule(this.tick, 1);
  }

  /** Activates orders whose waiting time is over. The server has already sent what they contain. */
  private readonly tick = (): void => {
    const now = farm.manor?.serverTime ?? 0;
    const isDue = (order: Order): boolean => isWaiting(order) && order.endTime <= now;
    if (this.ordersNew.some(isDue)) {
      this.ordersNew = this.ordersNew.map((one) => (isDue(one) ? { ...one, status: OrderStatus.Standby } : one));
      this.updateDeliveryOrderNum();
    }
    if (!this.ordersNew.some(isWaiting)) this.retainer.unschedule(this.tick);
  };

  // ---- stock

  /** Goods that the warehouse has too few of, each with the full amount that the order needs. */
  missingGoodsNew({ needItems }: Order): Goods[] {
    return needItems.filter(({ id, cnt }) => (farm.player?.warehouse.get(id).count ?? 0) < cnt);
  }

  isInStock(order: Order): boolean {
    return this.missingGoodsNew(order).length === 0;
  }

  /** @outside */
  isStandbyNew(id: number): boolean {
    return this.ordersNew.some((order) => order.id === id && this.isInStock(order));
  }

  updateDeliveryOrderNum(): void {
    this.deliveryOrderNum = this.ordersNew.filter((order) => !isWaiting(order) && this.isInStock(order)).length;
  }

  // ---- requests

  private async ask<S extends RequestName<Family>, G extends keyof typeof REFUSALS>(
    name: S,
    fields: MessageFields<Family, S>,
    answer: G,
  ): Promise<Message<Family, G> | null> {
    const reply = await claim<Family, S, G>('station_cmd', [name, answer], fields, REFUSALS[answer]);
    if (reply.ok || reply.err !== NO_ROOM)
      return ask(this, Promise.resolve(reply)) as Promise<Message<Family, G> | null>;
    askForRoom(reply.err);
    return null;
  }

  async getCargoStoresData(): Promise<Station | null> {
    const reply = request('station_cmd', ['C2S_STATION_MAIN_INFO', 'S2C_STATION_MAIN_INFO'], {});
    return (await ask(this, reply))?.stationInfo ?? null;
  }

  /** Fetches the orders and opens the station's dialog. */
  async open(): Promise<void> {
    const data = await this.getCargoStoresData();
    if (data) await skipManager.skip(SkipID.CargoStoreDialog2, { data });
  }

  /** Returns false when the order stays unchanged. */
  async cargoStoresOrderHandle(id: number, handleType: Handle): Promise<boolean> {
    const fields = { id, handleType, isLookVideo: false };
    // After a reconnect the new board may arrive before the reply and already count this order.
    const { orderCompleteNum } = this;
    const handled = await this.ask('C2S_STATION_ORDER_HANDLE', fields, 'S2C_STATION_ORDER_HANDLE');
    if (handled?.orderInfo) this.setOrdersOneInfoNew(handled.orderInfo, id);
    if (handled && handleType === Handle.Deliver) this.orderCompleteNum = orderCompleteNum + 1;
    return handled !== null;
  }

  /** Skips the waiting time of an order. */
  async cargoRefreshAddSpeed(isLookVideo: boolean, taskId: number): Promise<void> {
    const [used = 0] = this.getCountData(countDataType.videoRefresh);
    const hurried = await this.ask('C2S_REFRESH_ADDSPEED', { isLookVideo, taskId }, 'S2C_REFRESH_ADDSPEED');
    if (hurried && isLookVideo) this.setCountData(countDataType.videoRefresh, used + 1);
    if (hurried?.orders) this.setOrdersOneInfoNew(hurried.orders, taskId);
  }

  async cargoStoresGetDayReward(id: number): Promise<Message<Family, 'S2C_RET_DAY_ORDER_REWARD'> | null> {
    const taken = await this.ask('C2S_GET_DAY_ORDER_REWARD', { id }, 'S2C_RET_DAY_ORDER_REWARD');
    if (taken) this.staDayReward = [...this.staDayReward, taken.id];
    return taken;
  }

  // No screen offers a station upgrade or another truck yet.
  /** @outside */
  cargoStoresUpLevel() {
    return this.ask('C2S_STATION_UPLEVEL', {}, 'S2C_STATION_UPLEVEL');
  }
  /** @outside */
  cargoStoresByTruck() {
    return this.ask('C2S_BUY_TRUCK', {}, 'S2C_BUY_TRUCK');
  }
}
