import { bind, Component, Label, Node } from '#engine';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';
import { buyBeans } from '../shared/buyBeans.ts';
import type { Offers } from './NoBeanDialog.ts';

type Offer = Offers['giftList'][number] & { needShowDisCount?: boolean };

const SHOP_PACK = 2;
const BOUGHT = 1;

/** A discounted pack of beans, or one of the shop. */
export class SuperOddsItem extends Component {
  @bind(Label) rewardNum_label!: Label;
  @bind(Label) originalPrice_label!: Label;
  @bind(Node) btn_func!: Node;
  @bind(Node) finishMask!: Node;
  @bind(Node) discountMask!: Node;
  @bind(Node) doubleMask!: Node;
  @bind(Label) give_label!: Label;
  @bind(Node) upRight!: Node;
  initDT: Offer | null = null;

  override onLoad(): void {
    onTap(this.btn_func, this.buy, this);
  }

  init(offer: Offer): void {
    this.initDT = offer;
    const { type, status, origin, ispay, desc, reward, price } = offer;
    const isPack = (type ?? 1) >= SHOP_PACK;
    this.btn_func.active = isPack || status !== BOUGHT;
    this.finishMask.active = !isPack && status === BOUGHT;
    this.upRight.active = this.originalPrice_label.node.active = !isPack;
    this.originalPrice_label.string = `原价${origin}元`;
    this.discountMask.active = !isPack && offer.needShowDisCount === true;
    this.doubleMask.active = isPack && ispay === 0;
    this.give_label.node.parent!.active = isPack;
    this.give_label.string = desc;
    this.rewardNum_label.string = `游戏豆x${calcCoinUnit(reward[0]?.num ?? 0)}`;
    NodeTool.setLabelForChild(this.btn_func, `仅需${price}元`);
  }

  private buy(): void {
    if (this.initDT) buyBeans(this.initDT, '豆豆不足', () => events.emit('NOBEAN_PAY'));
  }
}
