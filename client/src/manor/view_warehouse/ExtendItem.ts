import { bind, Label, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { INK, SHORT } from '#client/kit/style.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { WarehouseID } from '#protocol/items.ts';
import { explainOnTap } from '../../common/showGood.ts';
import { InsufficientCashDialog } from './InsufficientCashDialog.ts';
import { type Leave, PathWayDialogUI } from './PathWayDialog.ts';
import { WarehouseDialog } from './WarehouseDialog.ts';

/** Currencies are bought in the shop. */
export const BOUGHT: readonly number[] = [WarehouseID.Money, WarehouseID.Diamond, WarehouseID.Gold];
const PICTURE_SIZE = 72;

/** A material: stock, required amount, and a button to get more. */
export class ExtendItem extends XComponent {
  @bind(Label) lbl_num!: Label;
  @bind(Node) btn_get!: Node;
  @bind(Node) icon_enough!: Node;
  private itemData = { id: 0, count: 0 };
  private complete: (() => void) | undefined;

  /** `leave` is called when the player follows a way to the material. */
  init(id: number, count: number, complete?: () => void, leave?: Leave): void {
    this.itemData = { id, count };
    this.complete = complete;
    showGood(this.node, { id }, this.retainer, PICTURE_SIZE);
    explainOnTap(this.node, { id });
    onTap(this.btn_get, () => this.get(leave));
    this.refreshUI();
  }

  refreshUI(): void {
    const { id, count } = this.itemData;
    const stock = farm.player?.warehouse.get(id).count ?? 0;
    this.lbl_num.string = `${calcValueZh(stock)}/${calcValueZh(count)}`;
    this.lbl_num.node.color = stock < count ? SHORT : INK.main;
    this.btn_get.active = stock < count;
    this.icon_enough.active = stock >= count;
  }

  private get(leave?: Leave): void {
    const { id, count } = this.itemData;
    if (BOUGHT.includes(id)) InsufficientCashDialog.showUI(id, () => ui.get(WarehouseDialog)?.initData());
    else void PathWayDialogUI.show(id, count, leave, this.complete);
  }
}
