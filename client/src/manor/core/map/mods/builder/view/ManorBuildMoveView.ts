import { bind, Label, Node, stopTweens, type TouchEvent, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIPanel } from '#client/framework/ui/UIPanel.ts';
import type { Refusal } from '#client/src/net/ask.ts';
import { WarehouseID } from '#protocol/items.ts';
import { buildingConfigTable } from '../../../../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildType } from '../../../../../../generated/BuildingConfigTable/BuildingConfigType.ts';
import { SkipID, skipManager } from '../../../../skip/SkipManager.ts';
import { IsoRect } from '../../../common/IsometricUtils.ts';
import type { ManorMapItem } from '../../../src/ManorMapItem.ts';
import { ManorItemEditMode } from '../../edit_mode/modes.ts';
import { OperateType } from '../ManorBuildEditManager.ts';
import { BuildRefusal } from '../ManorBuildManager.ts';
import { entryOf, isOpen, priceOf, shortageOf } from './buildRules.ts';
import { tellShortage } from './ManorBuildSelectView.ts';

declare global {
  interface ApcMembers {
    ManorBuildMoveView?: typeof ManorBuildMoveView;
  }
}

const SLIDE_DISTANCE = 224;
const TITLE_SLIDE_DISTANCE = 99;
const SLIDE_SECONDS = 0.5;
/** Height of the board below the buttons. Without a price it is lower. */
const HEIGHT = { priced: 208, buttons: 168 } as const;

/** The bar shown while a building is placed or moved: its price and the possible actions. */
export class ManorBuildMoveView extends UIPanel {
  static override PrefabRoute = R['manor-corePre'].map.mods.builder.view.manorBuildMoveView.ManorBuildMoveView;

  @bind(Node) nd_move!: Node;
  @bind(Node) sp_back!: Node;
  @bind(Node) nd_title!: Node;
  @bind(Label) lbl_money!: Label;
  @bind(Label) lbl_been!: Label;
  @bind(Node) lbl_desc!: Node;
  @bind(Node) btn_cancel!: Node;
  @bind(Node) btn_overturn!: Node;
  @bind(Node) btn_confirm!: Node;
  @bind(Node) btn_sell!: Node;
  @bind(Node) btn_accept!: Node;
  /** Ignores the second tap of a double tap: the reply brings the next building with its own price. */
  private readonly taps = new TapGuard();
  private isLeaving = false;

  private get map() {
    return farm.map!;
  }
  private get emm() {
    return this.map.view?.emm;
  }
  private get edit() {
    return this.map.buildEditManager;
  }
  private get isMoving(): boolean {
    return this.emm?.itemEditMode === ManorItemEditMode.Edit;
  }

  override onInit(): void {
    const taps: [Node, (tap: TouchEvent) => unknown][] = [
      [this.btn_cancel, () => this.cancel()],
      [this.btn_overturn, () => this.turn()],
      [this.btn_confirm, (tap) => this.taps.run(() => (this.isMoving ? this.save() : this.build()), tap)],
      [this.btn_sell, () => skipManager.skip(SkipID.TrimmingDeleteDialog, { mapView: this.map.view })],
      [this.btn_accept, (tap) => this.taps.run(() => this.store(), tap)],
    ];
    for (const [button, act] of taps)
      onTap(
        button,
        (tap) => {
          if (!this.taps.isBusy) void act(tap);
        },
        this,
      );
    this.echo(() => {
      if (this.edit.isIntersect) Gray.setAllChilds(this.btn_confirm);
      else Gray.unsetAllChilds(this.btn_confirm);
    });
    this.refresh();
    this.nd_move.y -= SLIDE_DISTANCE;
    this.nd_title.y += TITLE_SLIDE_DISTANCE;
    this.slide(0);
  }

  /** Slides the bar in (0) or out (1). */
  private slide(away: 0 | 1): void {
    const { nd_move, nd_title } = this;
    for (const node of [nd_move, nd_title]) stopTweens(node);
    tween(nd_title)
      .to(SLIDE_SECONDS, { y: away * TITLE_SLIDE_DISTANCE }, { easing: 'sineOut' })
      .start();
    const course = tween(nd_move).to(SLIDE_SECONDS, { y: -away * SLIDE_DISTANCE }, { easing: 'sineOut' });
    if (away) course.call(() => this.ui_director?.close(this));
    course.start();
  }

  /** Closes the bar when placing or moving has ended. */
  leave(): void {
    if (!this.isLeaving) this.slide(1);
    this.isLeaving = true;
  }

  /** Shows the building that is now being placed or moved. */
  refresh(): void {
    const item = this.edit.nowEditItem;
    if (!item) return;
    if (this.isLeaving) this.slide(0);
    this.isLeaving = false;
    const row = buildingConfigTable.getBuildDataByType(item.type);
    const isDecoration = row?.buildType === (BuildType.Trimming as number);
    this.nd_title.active = this.isMoving;
    this.btn_accept.active = this.isMoving && isDecoration;
    this.btn_sell.active = this.btn_accept.active && row!.sell.length > 0;
    const isStored = !this.isMoving && this.isStored(item);
    const { money, beans } = priceOf(item.type, this.map.getItemsByType(item.type).length);
    this.lbl_desc.active = isStored;
    this.lbl_money.node.parent!.active = !this.isMoving && !isStored;
    this.lbl_money.string = money > 0 ? String(money) : '免费';
    this.lbl_been.node.parent!.active = !this.isMoving && !isStored && beans > 0;
    this.lbl_been.string = calcValueZh(beans);
    const height = this.isMoving ? HEIGHT.buttons : HEIGHT.priced;
    this.sp_back.height = height;
    this.sp_back.y = (height - HEIGHT.priced) / 2;
  }

  private isStored({ type }: ManorMapItem): boolean {
    return this.map.getItemsByType(type, true).length > 0;
  }

  /** Returns false and tells the player why if the building can't stand here. */
  private fits(item: ManorMapItem): boolean {
    const { isIntersect, intersectData } = item.checkAttackItem();
    if (isIntersect && intersectData) toast.show(intersectData);
    return !isIntersect;
  }

  // ---- placing

  private async build(): Promise<void> {
    const item = this.edit.nowEditItem;
    if (!item || !this.fits(item)) return;
    const isStored = this.isStored(item);
    const done = isStored
      ? await this.edit.itemAccept(OperateType.PUT)
      : await this.edit.whileAsking(this.map.buildManager.build(item));
    if (!this.isValid) return;
    if (!done.ok) this.refuse(done, item);
    else if (this.mayGoOn(item)) await this.emm?.enterItemPrepareMode(item.type);
    else {
      this.emm?.exitItemPrepareMode();
      if (isStored && item.viewRoot) this.emm?.input?.selectItem(item.viewRoot);
    }
  }

  private refuse({ code, err: why }: Refusal, { type }: ManorMapItem): void {
    const { money } = priceOf(type, this.map.getItemsByType(type).length);
    const isPaperShort = money > farm.player!.warehouse.get(WarehouseID.Money).count;
    if (code === BuildRefusal.SHORT) tellShortage(isPaperShort ? WarehouseID.Money : WarehouseID.Bean);
    // The farm's data is fetched again when the player stops editing.
    else if (code === BuildRefusal.TAKEN) this.emm?.exitItemPrepareMode();
    else if (why) toast.show(why);
  }

  /** True if the player can place another building of this type. */
  private mayGoOn({ type }: ManorMapItem): boolean {
    const entry = entryOf(buildingConfigTable.getBuildDataByType(type)!);
    const shortage = shortageOf(entry);
    return entry.stored > 0 || (isOpen(entry) && shortage !== 'people' && shortage !== 'room');
  }

  private cancel(): void {
    if (this.isMoving) this.emm?.exitItemEditMode();
    else this.emm?.exitItemPrepareMode();
  }

  // ---- moving

  private async save(): Promise<void> {
    const item = this.edit.nowEditItem;
    if (!item || this.fits(item)) await this.finish(this.edit.saveItemEdit());
  }

  private async store(): Promise<void> {
    await this.finish(this.edit.itemAccept(OperateType.ACCEPT));
  }

  /** The player may have left the farm meanwhile. */
  private async finish(asking: Promise<unknown>): Promise<void> {
    await asking;
    if (this.isValid) this.emm?.exitItemEditMode();
  }

  /** Turns the building around its lowest corner. */
  private turn(): void {
    const item = this.edit.nowEditItem;
    if (!item) return;
    const { mMax, nMax, width, height } = item.isoRect;
    const turned = new IsoRect().fromVec(mMax - height + 1, nMax - width + 1, mMax, nMax);
    this.edit.moveTo(turned, item.direction === 90 ? 0 : 90);
  }
}

apc.defineVar('ManorBuildMoveView', ManorBuildMoveView);
