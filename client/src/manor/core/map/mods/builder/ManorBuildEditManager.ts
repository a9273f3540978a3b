// Keeps the building that the player is placing or moving, and sends the result to the server.

import { val } from '#client/framework/reactive/react-index.ts';
import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { claim, type Granted, type Refusals } from '#client/src/net/ask.ts';
import type { Message } from '#protocol/messages.ts';
import { Hint } from '../../../../hint/Hint.ts';
import { manorFarm } from '../../../animal/ManorFarm.ts';
import { manorFeedMill } from '../../../factory/ManorFeedMill.ts';
import { iso, IsoRect, IsoVec } from '../../common/IsometricUtils.ts';
import { type ManorMapItem, ManorMapItemState } from '../../src/ManorMapItem.ts';
import { ManorMapMod } from '../../src/ManorMapMod.ts';

export enum OperateType {
  SALE = 5,
  ACCEPT,
  PUT,
}

type Sale = NonNullable<Message<'manage_build', 'S2C_BUILD_OPERATE'>['sale']>['reward'];

const ERRORS: Refusals = { 1: '配置丢失', 2: '不可卖出' };

const copyOf = ({ mMin, nMin, mMax, nMax }: IsoRect): IsoRect => new IsoRect().fromVec(mMin, nMin, mMax, nMax);
const posOf = ({ mMin, nMin, width, height }: IsoRect) => ({ posX: mMin, posY: nMin, width, length: height });

export class ManorBuildEditManager extends ManorMapMod {
  static override readonly Name = 'ManorBuildEditManager';
  @val nowEditItem: ManorMapItem | null = null;
  startData: { pos: IsoRect; direction: number } | null = null;
  /** True if the building can't stand where it is now. */
  @val isIntersect = false;
  /** A request about the building is in progress, so it can't be moved. */
  private isAsked = false;

  initEditInfo(item: ManorMapItem): void {
    this.nowEditItem = item;
    this.startData = { pos: copyOf(item.isoRect), direction: item.direction };
    this.isIntersect = item.checkAttackItem().isIntersect;
  }

  clearEditInfo(): void {
    this.nowEditItem = null;
    this.startData = null;
    this.isIntersect = false;
  }

  moveTo(rect: IsoRect, direction?: number): void {
    if (!this.isAsked) this.place(rect, direction);
  }

  async whileAsking<T>(asking: Promise<T>): Promise<T> {
    this.isAsked = true;
    const answer = await asking;
    this.isAsked = false;
    return answer;
  }

  /** Moves the building together with everything attached to it. */
  private place(rect: IsoRect, direction = this.nowEditItem?.direction ?? 0): void {
    const item = this.nowEditItem;
    if (!item) return;
    item.isoRect = rect;
    item.direction = direction;
    item.viewRoot?.place();
    this.isIntersect = item.checkAttackItem().isIntersect;
  }

  async saveItemEdit(): Promise<Result<void, undefined>> {
    const { nowEditItem: item, startData: start } = this;
    if (!item || !start) return ok();
    const { isoRect, direction } = item;
    const isSame = iso.eql(isoRect, start.pos) && isoRect.width === start.pos.width && direction === start.direction;
    if (isSame) return ok();
    const { isIntersect, intersectData } = item.checkAttackItem();
    if (isIntersect) {
      if (intersectData) toast.show(intersectData);
      this.itemBack();
      return ok();
    }
    const move = { buildId: item.type, oldPos: posOf(start.pos), newPos: posOf(isoRect), direction };
    const names = ['C2S_SAVE_NEW_POSTION', 'S2C_SAVE_NEW_POSTION'] as const;
    const saved = await this.whileAsking(claim('manage_build', names, { buildList: [move] }));
    if (!saved.ok) return err(undefined);
    this.map.changeItemId(item, iso.toBitvec(isoRect.mMin, isoRect.nMin));
    if (this.startData === start) this.startData = { pos: copyOf(isoRect), direction };
    manorFeedMill.updateFeedFactoryKey(move);
    manorFarm.moveBarn(move);
    return ok();
  }

  itemBack(): void {
    if (this.startData) this.place(copyOf(this.startData.pos), this.startData.direction);
  }

  /** Puts the building into the store, or takes it out. */
  async itemAccept(operate: OperateType.ACCEPT | OperateType.PUT): Promise<Granted> {
    const { nowEditItem: item, startData: start } = this;
    const done = await this.operate(operate);
    if (!done.ok) return done;
    if (operate === OperateType.ACCEPT) this.store(item!, start!.direction);
    else {
      this.map.changeItemId(item!, iso.toBitvec(item!.isoRect.mMin, item!.isoRect.nMin));
      item!.state = ManorMapItemState.Idle;
      this.map.removeAcceptItemByType(item!.type);
    }
    return ok();
  }

  /** Sells the building and returns what the player gets for it. */
  async sell(): Promise<Granted<Sale>> {
    const item = this.nowEditItem;
    const done = await this.operate(OperateType.SALE);
    if (!done.ok) return done;
    this.map.removeItem(item!);
    return ok(done.value?.reward ?? []);
  }

  /** The server knows a building by its saved place, except when it comes out of the store. */
  private async operate(operate: OperateType): Promise<Granted<{ reward: Sale } | null>> {
    const { nowEditItem: item, startData: start } = this;
    if (!item || !start) return err('');
    const isoRect = operate === OperateType.PUT ? item.isoRect : start.pos;
    const { direction } = operate === OperateType.ACCEPT ? start : item;
    const fields = { buildId: item.type, pos: posOf(isoRect), direction, operate };
    const names = ['C2S_BUILD_OPERATE', 'S2C_BUILD_OPERATE'] as const;
    const done = await this.whileAsking(claim('manage_build', names, fields, ERRORS));
    return done.ok ? ok(done.value.sale) : done;
  }

  private store(item: ManorMapItem, direction: number): void {
    const copy = this.map.instantiateItem(-1, item.type);
    copy.isoRect = copyOf(item.isoRect);
    copy.direction = direction;
    const goodsPos = item.viewRoot?.node.toWorld();
    if (goodsPos) void Hint.show({ goodsId: item.type, goodsPos, goodsNum: 1, goodsKind: 1 });
    this.map.addItem(copy, true);
    this.map.removeItem(item);
  }

  /** A rectangle of the same size whose middle is nearest to this cell. */
  static around({ width, height }: IsoRect, { m, n }: IsoVec): IsoRect {
    const rect = new IsoRect().fromVec(0, 0, width - 1, height - 1);
    rect.center = new IsoVec(m + (width % 2) / 2, n + (height % 2) / 2);
    return rect;
  }
}
