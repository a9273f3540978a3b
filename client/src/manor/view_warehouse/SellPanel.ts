import { bind, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { stepWhileHeld } from '../../common/stepWhileHeld.ts';
import { CoinType } from '../../framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '../../framework/view/flycoin/FlyCoinControl2.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import type { ManorWare } from '../core/warehouse/ManorWare.ts';
import { sellGood } from './trade.ts';

const PICTURE_SIZE = 84;

/** Chooses how many of an item to sell. */
export class SellPanel extends XComponent {
  @bind(Node) sp_icon!: Node;
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_dec!: Label;
  @bind(Label) lbl_count!: Label;
  @bind(Label) lbl_price!: Label;
  @bind(Node) btn_plus!: Node;
  @bind(Node) btn_minus!: Node;
  @bind(Node) btn_sell!: Node;
  /** Called after a sale. */
  sold: (() => void) | null = null;
  nowNum = 1;
  /** Also used by the dialog behind the panel, to ignore the second tap of a double tap. */
  readonly taps = new TapGuard();
  private ware!: ManorWare;

  override onLoad(): void {
    stepWhileHeld(this, this.btn_plus, (size) => this.setCount(this.nowNum + size));
    stepWhileHeld(this, this.btn_minus, (size) => this.setCount(this.nowNum - size));
    onTap(this.btn_sell, (event) => this.taps.run(() => this.sell(), event), this);
  }

  private get row() {
    return warehouseConfigTable.get(this.ware.id);
  }

  init(ware: ManorWare): void {
    this.ware = ware;
    this.lbl_name.string = this.row?.name ?? '';
    this.lbl_dec.string = this.row?.dec ?? '';
    showGood(this.sp_icon, { id: ware.id }, this.retainer, PICTURE_SIZE);
    this.setCount(1);
  }

  private setCount(count: number): void {
    this.nowNum = Math.max(1, Math.min(count, this.ware.count));
    this.lbl_count.string = `x${this.nowNum}`;
    this.lbl_price.string = calcValueZh(this.price);
    this.btn_plus.getComponent(Button)!.disable = this.nowNum >= this.ware.count;
    this.btn_minus.getComponent(Button)!.disable = this.nowNum <= 1;
  }

  private get price(): number {
    return this.nowNum * (this.row?.sell ?? 0);
  }

  private async sell(): Promise<void> {
    const { nowNum, price, ware } = this;
    if (nowNum > ware.count) {
      toast.show('数量不足!');
      return;
    }
    const errCode = await sellGood(ware.id, nowNum);
    if (errCode === 1) toast.show('出售失败!');
    if (errCode !== 0 || !this.isValid) return;
    toast.show('出售成功!');
    flyCoin2.showFly(CoinType.Money, true, this.node.toWorld(), price);
    this.sold?.();
  }
}
