import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { WarehouseID } from '#protocol/items.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { extendWarehouse, isLargest, sellInstead } from '../view_warehouse/extend.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';
import { buyGoods } from '../view_warehouse/trade.ts';

export enum HintType {
  /** Too few of an item. */
  PRODUCT,
  /** No room in the warehouse. */
  SPACE,
}

interface Shortage {
  /** The item, and how many of it are needed. */
  id?: number;
  count?: number;
  /** Called when the player has got what was missing. */
  cb?: () => void;
  closeCb?: () => void;
}

const PICTURE_SIZE = 92;

/** Offers what is missing: items for gold bars, or a larger warehouse. */
export class HintDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_warehouse.view.warehouse_dialog.ui.HintDialog;

  declare extra: { type: HintType; data: Shortage };
  @bind(Node) btn_close!: Node;
  @bind(Label) lbl_title!: Label;
  @bind(Node) nd_product!: Node;
  @bind(Node) sp_icon!: Node;
  @bind(Label) lbl_count!: Label;
  @bind(Node) btn_buy!: Node;
  @bind(Node) nd_space!: Node;
  @bind(Label) lbl_capacity!: Label;
  @bind(Label) lbl_way!: Label;
  @bind(Node) btn_extend!: Node;

  private get data(): { type: HintType; data: Shortage } {
    return this.extra;
  }

  override onInit(): void {
    const { type, data } = this.data;
    const isProduct = type === HintType.PRODUCT;
    this.lbl_title.string = isProduct ? '产品不足' : '空间不足';
    this.nd_product.active = isProduct;
    this.nd_space.active = !isProduct;
    onTap(this.btn_close, this.close, this);
    onTap(this.btn_buy, () => this.buy(), this);
    onTap(this.btn_extend, this.extend, this);
    const { id = 0, count = 1 } = data;
    if (isProduct) showGood(this.sp_icon, { id }, this.retainer, PICTURE_SIZE);
    this.lbl_count.string = `x${count}`;
    NodeTool.setLabelForChild(this.btn_buy, this.price);
    const { usedCapacity = 0, maxCapacity = 0 } = farm.player?.warehouse ?? {};
    this.lbl_capacity.string = `${usedCapacity}/${maxCapacity}`;
    if (!isLargest()) return;
    this.lbl_way.string = '当前仓库已达上限,请清理后重试！';
    NodeTool.setLabelForChild(this.btn_extend, '去清理');
  }

  override onOpen(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
  }
  override onClose(): void {
    this.data.data.closeCb?.();
  }

  private close(): void {
    this.onClickClose();
  }

  private get price(): number {
    const { id = 0, count = 1 } = this.data.data;
    return Math.max(1, warehouseConfigTable.get(id)?.goldValue ?? 1) * count;
  }

  private async buy(): Promise<void> {
    const { id = 0, count = 1, cb } = this.data.data;
    const { usedCapacity = 0, maxCapacity = 0 } = farm.player?.warehouse ?? {};
    if (count > maxCapacity - usedCapacity) {
      toast.show('仓库空间不足，无法购买!');
      return;
    }
    const errCode = await buyGoods([{ id, cnt: count }]);
    if (errCode === undefined) return;
    if (errCode === 0) {
      toast.show('购买成功!');
      cb?.();
    } else if (errCode === 1) toast.show('负重上限了!');
    else if (errCode === 2) InsufficientCashDialog.showUI(WarehouseID.Gold);
    this.onClickClose();
  }

  private extend(): void {
    if (isLargest()) {
      sellInstead(this);
      return;
    }
    const { warehouse } = farm.player!;
    const level = warehouse.wareHouseLv;
    const complete = (): void => {
      // Also called for each material that the player buys, so check the level.
      if (warehouse.wareHouseLv === level) return;
      this.data.data.cb?.();
      this.onClickClose();
    };
    if (!extendWarehouse({ complete })) this.onClickClose();
  }
}

export const HintDialogUI = {
  show: (type: HintType, data: Shortage): Promise<UILayer | null> => ui.waitsOpen(HintDialog, { type, data }),
};
