import { bind, Label, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { loadMoneyHeap } from '../../common/visual/moneyHeap.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { manorRecharge, type RechargeOffer } from '../core/recharge/ManorRecharge.ts';
import { CURRENCY_NAMES, purchase } from './purchase.ts';

const PICTURE_SIZE = 104;

/** An amount of a currency for yuan. */
export class ManorRechargeViewNormal extends XComponent {
  @bind(Node) itemicon!: Node;
  @bind(Label) lbl_amount!: Label;
  @bind(Label) lbl_unit!: Label;
  @bind(Label) lbl_add!: Label;
  @bind(Label) price_label!: Label;
  @bind(Node) nd_double!: Node;
  private offer: RechargeOffer | undefined;
  private bought: (() => unknown) | undefined;

  override onLoad(): void {
    onTap(this.node, this.buy, this);
  }

  /** `bought` is called after the purchase. */
  initUi(offer: RechargeOffer, rank: number, bought: () => unknown): void {
    this.offer = offer;
    this.bought = bought;
    const { reward, add, use, firstDouble, currencyId } = offer;
    this.lbl_amount.string = calcValueZh(reward);
    this.lbl_unit.string = CURRENCY_NAMES[currencyId] ?? '';
    this.lbl_add.string = add > 0 ? `多送${calcValueZh(add)}` : '';
    this.price_label.string = `${use} 元`;
    this.nd_double.active = firstDouble === 1;
    void showPicture(this.itemicon, loadMoneyHeap(currencyId, rank, this.retainer), PICTURE_SIZE);
  }

  private buy(): void {
    const { offer } = this;
    if (!offer) return;
    const { reward, add, firstDouble } = offer;
    purchase(offer, reward * (firstDouble === 1 ? 2 : 1) + add, () => {
      const status = farm.player?.manorRedPointStatus;
      if (status?.firstChargeIsPay === 0) {
        status.firstChargeIsPay = 1;
        manorRecharge.event.onFirstCharge.emit();
      }
      offer.firstDouble = 0;
      this.bought?.();
    });
  }
}
