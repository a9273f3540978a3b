// Speeds up the crops, animals and products that the player selects.

import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { today } from '#client/core/data/serverTime.ts';
import { apc } from '#client/framework/apc.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { shallow, val } from '#client/framework/reactive/react-index.ts';
import { arrayUtils } from '#client/framework/shared/array-utils.ts';
import { err, type Result } from '#client/framework/shared/task/result.ts';
import { XObject } from '#client/framework/x-object.ts';
import { WarehouseID } from '#protocol/items.ts';
import { miscellaneousConfigTable } from '../../generated/MiscellaneousConfigTable/MiscellaneousConfigTable.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';
import { ManorAddSpeedTipsDialog } from './ManorAddSpeedTipsDialog.ts';
import { type Producer, WORKS } from './works.ts';

declare global {
  interface Doors {
    manorAddSpeedHelper?: ManorAddSpeedHelper;
  }
}

/** All producers of one product. Those of the building that the player came from are first. */
export interface Group {
  product: number;
  producers: readonly Producer[];
}

interface Choice {
  isChosen: boolean;
  /** Number of producers to speed up. */
  count: number;
}

export interface Target {
  /** The page to open: fields, animals or factories. */
  targetSelect?: number;
  /** The corner cell of the building that the player came from, and its product. */
  targetPos?: { x: number; y: number };
  targetProduceId?: number;
}

/** Options for calls from outside. */
interface Wish {
  /** Selects this product in this amount and lists it first. */
  normalSelectId?: number;
  normalSelectIdCount?: number;
  /** Clears the rest of the selection. */
  isClearSelectState?: boolean;
}

const NOT_CHOSEN: Choice = { isChosen: false, count: 1 };

export class ManorAddSpeedHelper extends XObject {
  readonly btnNameArr = WORKS.map(({ name }) => name);
  @val dataType = 0;
  @shallow groups: readonly Group[] = [];
  @shallow private choices: ReadonlyMap<number, Choice> = new Map();
  /** True if everything is selected, by the button or one by one. */
  @val isAllSelected = false;
  private target: Target = {};
  private hasSpedUp = false;

  /** Called each time the player enters the farm. */
  init(): void {
    this.retainer.reset();
    this.retainer.echo(() => this.checkOrderTipsShow());
  }

  private get work() {
    return WORKS[this.dataType]!;
  }

  // ---- products

  open(target: Target): void {
    this.target = target;
    this.updateSelectDataType(target.targetSelect ?? 0);
  }

  /** Switches the page. Only the product that the player came for is selected. */
  updateSelectDataType(dataType: number): void {
    const { targetProduceId = 0 } = this.target;
    this.dataType = dataType;
    this.isAllSelected = false;
    this.choices = new Map([[targetProduceId, { isChosen: true, count: 1 }]]);
    this.load();
  }

  /** Updates the list, because products are finished and started all the time. */
  load(): void {
    const groups = arrayUtils.group(this.work.producers(), ({ product }) => product);
    const isWanted = ({ product }: Group): boolean => product === this.target.targetProduceId;
    this.groups = [...groups]
      .map(([product, producers]) => ({ product, producers }))
      .sort((a, b) => Number(isWanted(b)) - Number(isWanted(a)));
  }

  /** What one producer yields. */
  goodsOf({ product }: Group): readonly [id: number, count: number] {
    return this.work.harvest(product)?.harvest[0] ?? [0, 0];
  }

  // ---- selection

  getSelectInfo({ product, producers }: Group): Choice {
    const { isChosen, count } = this.choices.get(product) ?? NOT_CHOSEN;
    return { isChosen, count: Math.min(count, producers.length) };
  }

  changeSelect(group: Group, change: Partial<Choice>): void {
    const choice = { ...this.getSelectInfo(group), ...change };
    choice.count = Math.max(1, Math.min(choice.count, group.producers.length));
    this.choices = new Map(this.choices).set(group.product, choice);
    if (change.isChosen !== undefined)
      this.isAllSelected = this.groups.every((one) => this.getSelectInfo(one).isChosen);
  }

  selectAll(isChosen: boolean): void {
    this.isAllSelected = isChosen;
    this.choices = new Map(
      this.groups.map(({ product, producers }) => [product, { isChosen, count: isChosen ? producers.length : 1 }]),
    );
  }

  // ---- selection for calls from outside, by page and product

  private turnTo(dataType: number): void {
    if (dataType !== this.dataType) this.updateSelectDataType(dataType);
  }

  private find(dataType: number, product: number): Group | undefined {
    return dataType === this.dataType ? this.groups.find((group) => group.product === product) : undefined;
  }

  /** The producers of a page, by product. @outside */
  getTargetDataMap(dataType: number, wish: Wish = {}): Map<number, readonly Producer[]> {
    const { normalSelectId = 0, normalSelectIdCount: count = 1, isClearSelectState } = wish;
    if (normalSelectId > 0) this.target = { ...this.target, targetProduceId: normalSelectId };
    if (isClearSelectState) this.updateSelectDataType(dataType);
    else this.turnTo(dataType);
    this.load();
    const wanted = this.find(dataType, normalSelectId);
    if (wanted) this.changeSelect(wanted, { isChosen: true, count });
    return new Map(this.groups.map(({ product, producers }) => [product, producers]));
  }

  /** @outside */
  getTargetDataList(dataType: number, wish?: Wish): (readonly Producer[])[] {
    return [...this.getTargetDataMap(dataType, wish).values()];
  }

  getSelectInfoFormProduceId(dataType: number, produceId: number) {
    const group = this.find(dataType, produceId);
    if (!group) return undefined;
    const { isChosen: selectState, count: selectCount } = this.getSelectInfo(group);
    return { produceId, selectState, selectCount, maxLen: group.producers.length };
  }

  /** @outside */
  getSelectState(dataType: number, produceId: number): boolean {
    return this.getSelectInfoFormProduceId(dataType, produceId)?.selectState ?? false;
  }

  /** @outside */
  changeSelectState(dataType: number, produceId: number, isChosen: boolean): void {
    this.turnTo(dataType);
    const group = this.find(dataType, produceId);
    if (group) this.changeSelect(group, { isChosen });
  }

  /** @outside */
  selectAllFormDataType(dataType: number, isChosen: boolean): void {
    this.turnTo(dataType);
    this.selectAll(isChosen);
  }

  /** True if any product has an amount of one. @outside */
  checkNeedCancelAllSelect(): boolean {
    return this.groups.some((group) => this.getSelectInfo(group).count === 1);
  }

  /** How much one producer yields. @outside */
  getProduceSumCountFormSelect(dataType: number, produceId: number): number {
    return WORKS[dataType]?.harvest(produceId)?.harvest[0]?.[1] ?? 0;
  }

  /** The folder of the page's icons. @outside */
  getIconRindex(dataType: number) {
    return dataType === 0 ? R['manor-res'].farmland.seedIcon : R.common.public.items;
  }

  // ---- price

  get needGold(): number {
    return this.mathGold().gold;
  }

  /** Uses free speed-ups for the longest remaining times. */
  private mathGold() {
    const now = farm.manor?.serverTime ?? 0;
    const free: Producer[] = [];
    const paid: Producer[] = [];
    let gold = 0;
    for (const group of this.groups) {
      const { isChosen, count } = this.getSelectInfo(group);
      if (!isChosen) continue;
      let left = this.work.free(group.product);
      for (const producer of this.inTurn(group, left > 0).slice(0, count)) {
        if (left-- > 0) free.push(producer);
        else {
          paid.push(producer);
          gold += miscellaneousConfigTable.priceOfTime(producer.endTime - now);
        }
      }
    }
    return { free, paid, gold };
  }

  /** Producers of the building that the player came from, then the others, longest time first. */
  private inTurn({ producers }: Group, isFree: boolean): Producer[] {
    const { targetPos } = this.target;
    const isHere = ({ pos }: Producer): boolean => pos.posX === targetPos?.x && pos.posY === targetPos.y;
    const latest = (a: Producer, b: Producer): number => b.endTime - a.endTime;
    const here = producers.filter(isHere).sort((a, b) => (isFree ? latest(a, b) : latest(b, a)));
    return [...here, ...producers.filter((one) => !isHere(one)).sort(latest)];
  }

  /** The error text is empty if the player has already seen a message. */
  async addSpeed(): Promise<Result<unknown, string>> {
    const { free, paid, gold } = this.mathGold();
    if (free.length + paid.length === 0) return err('无加速产品');
    if (gold > (farm.player?.warehouse.Gold ?? 0)) {
      InsufficientCashDialog.showUI(WarehouseID.Gold);
      return err('');
    }
    const done = await this.work.speedUp(free, paid);
    if (!done.ok) return done;
    this.isAllSelected = false;
    this.choices = new Map(
      [...this.choices].map(([product, choice]) => [product, choice.isChosen ? { ...choice, count: 1 } : choice]),
    );
    this.load();
    this.hasSpedUp = true;
    this.checkOrderTipsShow();
    return done;
  }

  // ---- hint about orders

  private checkOrderTipsShow(): void {
    const canDeliver = (farm.player?.cargo.deliveryOrderNum ?? 0) > 0;
    if (!canDeliver || !this.hasSpedUp) return;
    this.hasSpedUp = false;
    const { date, tips } = storage.get('manorAddSpeedOrderTips');
    if (date === today() && tips !== 0) return;
    ManorAddSpeedTipsDialog.showUI({ str: '存在订单已完成，是否立即发货', call: () => void farm.player?.cargo.open() });
  }
}

export const manorAddSpeedHelper = new ManorAddSpeedHelper();

apc.defineVar('manorAddSpeedHelper', manorAddSpeedHelper);
