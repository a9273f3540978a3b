// The order board of the cargo station.

import { bind, bindAll, Label, Node, ProgressBar, tween, type Vec2 } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondTimestamp2Time } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { dayOf, startOfDay } from '#protocol/calendar.ts';
import { WarehouseID } from '#protocol/items.ts';
import { ModLoadAsset } from '../../common/mod/ModLoadAsset.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import type { CoinType } from '../../framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '../../framework/view/flycoin/FlyCoinControl2.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import type { ManorCargoStores, Order, Station } from '../core/cargo/ManorCargoStores.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { TipUI } from '../core/tips/propTip.ts';
import { askForGoods } from '../hint/askForGoods.ts';
import { type OrderBoard, orderInfoItem } from './orderInfoItem.ts';

declare global {
  interface ApcMembers {
    CargoStoreDialog2?: typeof CargoStoreNewDialog;
  }
}

/** Sizes of a reward icon, and the opacity of a claimed one. */
const ICON = { plain: 36, ready: 46, taken: 100 } as const;
/** Position of the van outside the visible part of the road. */
const AWAY = 255;
const GOODS_SIZE = 38;
/** Part of the bar behind the last reward. */
const END = 36;

export class CargoStoreNewDialog extends UIDialog implements OrderBoard {
  static override PrefabRoute = R['manor-otherPre'].view_cargoStoreNew.view.cargoStore2_dialog.CargoStoreNewDialog;

  declare extra: { data?: Station } | null;
  @bind(Node) btn_close!: Node;
  @bind(List) sv_order!: List;
  @bind(Node) sp_mask!: Node;
  @bind(Node) sp_vanShadow!: Node;
  @bindAll(Node, 'sp_van') slots!: Node[];
  @bind(Label) lbl_count!: Label;
  @bind(Label) lbl_dayNum!: Label;
  @bind(Label) lbl_time!: Label;
  @bind(ProgressBar) pg_progressBg!: ProgressBar;
  @bindAll(Node, 'nd_orderNum') markers!: Node[];
  @bindAll(Node, 'nd_item') steps!: Node[];
  private today = 0;

  private get cargo(): ManorCargoStores {
    return farm.player!.cargo;
  }

  override onInit(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_order_exposure);
    this.cargo.initDeliveryOrderNum(this.extra?.data);
    onTap(this.btn_close, this.onClickClose, this);
    this.placeSteps();
    this.echo(() => this.showDay());
    this.today = dayOf(this.now);
    this.schedule(this.count, 1);
    this.count();
  }

  override onOpen(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
    this.echo(() => this.initOrder());
  }

  override onClose(): void {
    this.cargo.isPlayTruckAnimation = false;
    this.showPay();
  }

  /** Updates the money bar without flying coins. */
  private showPay(): void {
    const { Money, Bean, ManorExp, Gold } = WarehouseID;
    farm.player?.warehouse.refreshArrayBean([Money, Bean, ManorExp, Gold]);
  }

  private initOrder(): void {
    this.sv_order.numItems = this.cargo.ordersNew.length;
  }

  onOrderListRender(row: Node, index: number): void {
    row.getComponent(orderInfoItem)!.init(this.cargo.ordersNew[index]!, this);
  }

  askForGoods(order: Order): void {
    askForGoods(this.cargo.missingGoodsNew(order), { target: this });
  }

  // ---- daily rewards

  private get now(): number {
    return farm.manor?.serverTimestamp ?? 0;
  }

  private readonly count = (): void => {
    this.lbl_time.string = secondTimestamp2Time((startOfDay(this.today + 1) - this.now) / 1000);
    if (dayOf(this.now) === this.today) return;
    this.today = dayOf(this.now);
    void this.cargo.initBuildedDeliveryOrderNum();
  };

  /** Position on the bar for this number of orders. */
  private placeOf(orders: number): number {
    return ((this.pg_progressBg.node.width - END) * orders) / this.cargo.orderMaxNum;
  }

  private placeSteps(): void {
    const { progressRewardData } = this.cargo;
    this.steps.forEach((step, i) => {
      const row = progressRewardData[i];
      step.active = this.markers[i]!.active = row !== undefined;
      if (!row) return;
      step.x = this.markers[i]!.x = this.placeOf(row.dailyOrders);
      NodeTool.setLabelForChild(this.markers[i]!, row.dailyOrders);
      NodeTool.setLabel(step.getChildByName('itemInfo')!.getChildByName('lbl_num'), calcValueZh(row.reward[0]![1]));
      onTap(step, () => this.tapStep(i), this);
    });
  }

  private showDay(): void {
    const { orderCompleteNum, orderMaxNum, progressRewardData, staDayReward } = this.cargo;
    this.lbl_count.string = `${Math.max(0, orderMaxNum - orderCompleteNum)}/${orderMaxNum}`;
    this.lbl_dayNum.string = String(orderCompleteNum);
    const isOver = orderCompleteNum >= orderMaxNum;
    this.pg_progressBg.progress = isOver ? 1 : this.placeOf(orderCompleteNum) / this.pg_progressBg.node.width;
    progressRewardData.forEach(({ id, dailyOrders, reward }, i) => {
      const step = this.steps[i];
      if (!step) return;
      const isTaken = staDayReward.includes(id);
      const isReady = !isTaken && dailyOrders <= orderCompleteNum;
      const info = step.getChildByName('itemInfo')!;
      info.getChildByName('normal_bg')!.active = !isReady;
      info.getChildByName('select_bg')!.active = isReady;
      info.opacity = isTaken ? ICON.taken : 255;
      step.getChildByName('red_point')!.active = isReady;
      step.getChildByName('nd_get')!.active = isTaken;
      const picture = ModLoadAsset.loadRes(reward[0]![0], this.retainer);
      void showPicture(info.getChildByName('sp_icon')!, picture, isReady ? ICON.ready : ICON.plain);
    });
  }

  private async tapStep(index: number): Promise<void> {
    const { cargo } = this;
    const { id, dailyOrders, reward } = cargo.progressRewardData[index]!;
    const [item] = reward[0]!;
    if (cargo.staDayReward.includes(id)) toast.show('已领取');
    else if (dailyOrders > cargo.orderCompleteNum) {
      const effectType = warehouseConfigTable.get(item)?.effectType ?? -1;
      TipUI.show({ target: this.steps[index]!, data: { id: item, effectType } });
    } else {
      const taken = await cargo.cargoStoresGetDayReward(id);
      if (taken) ManorRewardDialog.showUI({ propInfo: taken.reward });
    }
  }

  // ---- delivery

  sendOff(order: Order, from: Vec2): void {
    // The player has closed the board before the reply arrived.
    if (!this.isValid) {
      this.showPay();
      return;
    }
    this.playDeliveryAnim(order.needItems, () => {
      for (const { id, cnt } of order.rewards) flyCoin2.showFly(id as CoinType, true, from, cnt);
    });
  }

  /** The van arrives, the goods jump onto it, and it leaves. */
  private playDeliveryAnim(goods: Order['needItems'], left: () => void): void {
    const van = this.sp_vanShadow;
    this.cargo.isPlayTruckAnimation = true;
    farm.manor?.audio.playManorAudio(ManorAudioID.Bus);
    this.sp_mask.active = true;
    van.x = -AWAY;
    tween(van)
      .to(1, { x: 0 }, { easing: 'sineOut' })
      .call(() => this.load(goods))
      .delay(1.2)
      .to(1, { x: AWAY }, { easing: 'sineIn' })
      .call(() => {
        this.sp_mask.active = false;
        for (const slot of this.slots) slot.active = false;
        this.cargo.isPlayTruckAnimation = false;
        left();
      })
      .start();
  }

  private load(goods: Order['needItems']): void {
    this.slots.forEach((slot, i) => {
      const good = goods[i];
      if (!good) return;
      const { x, y } = slot;
      slot.active = true;
      showGood(slot, { id: good.id }, this.retainer, GOODS_SIZE);
      slot.setPosition(x - 70, y + 70);
      tween(slot)
        .delay(i * 0.12)
        .to(0.4, { x, y }, { easing: 'backOut' })
        .start();
    });
  }
}

apc.defineVar('CargoStoreDialog2', CargoStoreNewDialog);
skipManager.registerForUILayer(SkipID.CargoStoreDialog2, CargoStoreNewDialog);
