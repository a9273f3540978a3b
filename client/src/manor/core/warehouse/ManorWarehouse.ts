// The player's items on the farm. The server sends totals. An increased currency shows its new amount after its coins have
// landed in the money bar.

import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { shallow, val } from '#client/framework/reactive/react-index.ts';
import { type Long, longToNum } from '#client/framework/shared/utils/integers.ts';
import { XObject } from '#client/framework/x-object.ts';
import { read } from '#client/src/net/ask.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { Message } from '#protocol/messages.ts';
import { warehouseConfigTable } from '../../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { warehouseGrowConfigTable } from '../../../generated/WarehouseGrowConfigTable/WarehouseGrowConfigTable.ts';
import { hearPushes } from '../../../net/websocket/pushes/handlers.ts';
import { ManorWare } from './ManorWare.ts';

declare global {
  interface ApcMembers {
    ManorWarehouse: typeof ManorWarehouse;
  }
}

/** Storage types of the item table. */
export enum WarehouseType {
  All,
  Botany,
  Food,
  BuildMaterial,
}

const SHOWN = {
  [WarehouseID.Bean]: 'beanNum',
  [WarehouseID.Diamond]: 'diamondNum',
  [WarehouseID.Money]: 'moneyNum',
  [WarehouseID.Gold]: 'goldNum',
} as const satisfies Record<number, keyof ManorWarehouse>;
type Shown = keyof typeof SHOWN;

/** Increase in beans after which the farm suggests a card game. */
const MANY_BEANS = 200_000;
const RICH = 1;
const NEARLY_FULL = 5;

export class ManorWarehouse extends XObject {
  @val wareHouseLv = 0;
  wareHouseMaxLv = 0;
  @val usedCapacity = 0;
  @val maxCapacity = 0;
  cfgCpacity = 0;
  lastUsedCapacity = 0;
  /** Every item seen or asked for. To follow changes, read an item's `count` or `wareData` in an effect. */
  readonly wares = new Map<number, ManorWare>();
  /** Items that the warehouse lists. */
  @shallow wareData: ManorWare[] = [];

  // Amounts in the money bar
  @val beanNum = 0;
  @val diamondNum = 0;
  @val moneyNum = 0;
  @val goldNum = 0;
  @val expNum = 0;

  @val isShowDilatation = false;
  @val isShowFull = false;
  cacheBeanChangeTotal = 0;

  get bean(): number {
    return this.get(WarehouseID.Bean).count;
  }
  get diamond(): number {
    return this.get(WarehouseID.Diamond).count;
  }
  get money(): number {
    return this.get(WarehouseID.Money).count;
  }
  get Gold(): number {
    return this.get(WarehouseID.Gold).count;
  }
  get Exp(): number {
    return this.get(WarehouseID.ManorExp).count;
  }

  init(): void {
    hearPushes(this, { manage: { S2C_ITEMS_INFO: (data) => this.applyItems(data) } });
  }

  async lateInit(): Promise<void> {
    await this.getWareHouseInfo();
    this.wareHouseMaxLv = warehouseGrowConfigTable.getAllGrowInfo().at(-1)?.Level ?? 0;
  }

  async getWareHouseInfo(): Promise<void> {
    const { value } = await read('manage', ['C2S_KNCK_INFO', 'S2C_KNCK_INFO'], null);
    if (value?.kinfo) this.takeLevel(value.kinfo);
  }

  takeLevel({ level, loads }: Message<'manage', 'S2C_KNCK_INFO'>['kinfo'] & object): void {
    this.wareHouseLv = level;
    // Some replies omit the third value.
    const [used = 0, room = 0, ofLevel = this.cfgCpacity] = loads.map(Number);
    Object.assign(this, { usedCapacity: used, maxCapacity: room, cfgCpacity: ofLevel });
    this.refreshisShowTips();
  }

  private applyItems({ items, loads }: Message<'manage', 'S2C_ITEMS_INFO'>): void {
    this.refreshWares(items);
    [this.usedCapacity = 0, this.maxCapacity = 0, this.cfgCpacity = 0] = loads;
    this.wareHouseLv = this.levelOfRoom ?? this.wareHouseLv;
    farm.player?.cargo.updateDeliveryOrderNum();
    this.refreshisShowTips();
  }

  // Counts

  /** Creates the entry if the player never had the item, so that effects can follow it. */
  get(id: number): ManorWare {
    const known = this.wares.get(id);
    if (known) return known;
    const ware = new ManorWare(id);
    this.wares.set(id, ware);
    return ware;
  }

  /** Sets totals. Items that are not in the list stay unchanged. */
  refreshWares(items: readonly { id: Long; cnt: Long }[]): void {
    for (const item of items) this.refreshWare(longToNum(item.id), longToNum(item.cnt));
    this.getWareShowWares();
  }

  private refreshWare(id: number, count: number): void {
    const ware = this.get(id);
    if (count < ware.count && id in SHOWN) {
      this[SHOWN[id as Shown]] = count;
      if (id === (WarehouseID.Diamond as number)) user.updateNewRich.diamond = count;
    }
    ware.count = count;
    const player = farm.player;
    if (player && id === (WarehouseID.Beautiful as number)) player.beautiful = count;
    if (player && id === (WarehouseID.Reputation as number)) player.reputation = count;
  }

  getWareShowWares(): void {
    this.wareData = [...this.wares.values()].filter(
      ({ id, count }) => count > 0 && (warehouseConfigTable.get(id)?.storageType ?? 0) > 0,
    );
  }

  getAllData(): ManorWare[] {
    return this.wareData;
  }

  /** @outside */
  getWareDataByID(id: number): ManorWare | undefined {
    return this.wareData.find((ware) => ware.id === id);
  }

  /** By the column `type` of the item table. @outside */
  getWareDataByType(type: number): Map<number, ManorWare> {
    return new Map([...this.wares].filter(([id]) => warehouseConfigTable.get(id)?.type === type));
  }

  getAllConfigData(): ManorWare[] {
    return warehouseConfigTable.getAllShowProps().map(({ itemId }) => this.get(itemId));
  }

  getWareDataByStorageType(storageType: number): ManorWare[] {
    return this.getAllConfigData().filter(({ id }) => warehouseConfigTable.get(id)?.storageType === storageType);
  }

  isPropId(id: number): boolean {
    return warehouseConfigTable.get(id) !== undefined;
  }

  // Amounts in the money bar

  /** Updates one currency in the money bar; without an id, all except the experience. */
  refreshBean(id?: number): void {
    if (id === WarehouseID.ManorExp) this.expNum = this.Exp;
    else if (id === WarehouseID.Diamond || id === WarehouseID.Money || id === WarehouseID.Gold) this.showCount(id);
    else {
      this.updateBeanChange();
      this.showCount(WarehouseID.Bean);
      if (id === WarehouseID.Bean || id === WarehouseID.GameBean) return;
      for (const other of [WarehouseID.Diamond, WarehouseID.Money, WarehouseID.Gold] as const) this.showCount(other);
    }
  }

  private showCount(id: Shown): void {
    this[SHOWN[id]] = this.get(id).count;
  }

  refreshArrayBean(ids: readonly number[]): void {
    for (const id of ids) this.refreshBean(id);
  }

  updateBeanChange(value?: number): void {
    if (value !== undefined) {
      this.cacheBeanChangeTotal = value;
      farm.player?.updateTipsLandLord(RICH);
      return;
    }
    if (this.beanNum === 0 && this.bean === 0) this.cacheBeanChangeTotal = 0;
    else if (this.beanNum !== 0 && this.bean > 0) this.cacheBeanChangeTotal = this.bean - this.beanNum;
    if (this.cacheBeanChangeTotal <= MANY_BEANS) return;
    farm.player?.updateTipsLandLord(RICH);
    this.resetBeanChange();
  }

  resetBeanChange(): void {
    this.cacheBeanChangeTotal = 0;
  }

  // Capacity

  /** @outside */
  refreshCapacity(): void {
    this.lastUsedCapacity = this.usedCapacity;
  }

  refreshisShowTips(): void {
    this.refreshIsShowDilatation();
    this.refreshIsShowFull();
  }

  /**
   * The level that belongs to the current capacity. Correct even if the reply to an upgrade was lost with the connection.
   */
  private get levelOfRoom(): number | undefined {
    return warehouseGrowConfigTable.getAllGrowInfo().findLast(({ capacity }) => capacity === this.cfgCpacity)?.Level;
  }

  /** True if there is a next level and the player can pay for it. */
  refreshIsShowDilatation(): void {
    const next = (this.levelOfRoom ?? 0) + 1;
    const cost = warehouseGrowConfigTable.getPropsByType(next);
    this.isShowDilatation =
      cost.length > 0 &&
      cost.every(([id, count]) => this.get(id).count >= count) &&
      (farm.player?.lv ?? 0) >= warehouseGrowConfigTable.getManorLvByType(next);
  }

  refreshIsShowFull(): void {
    this.isShowFull = this.maxCapacity - this.usedCapacity <= NEARLY_FULL;
  }
}

apc.defineVar('ManorWarehouse', ManorWarehouse);
