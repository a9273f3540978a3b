import { bind, Label, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import type { SkinOffer } from './skinSale.ts';

const ROOM = 104;

/** An item of clothing in the shop. */
export class ShopDressUpItem extends XComponent {
  @bind(Node) node_skin!: Node;
  @bind(Label) lab_name!: Label;
  @bind(Node) btn_buy!: Node;
  @bind(Label) price!: Label;
  @bind(Node) owned!: Node;
  @bind(Node) sellect_Item!: Node;
  @bind(Node) nd_discount!: Node;
  @bind(Label) original_price!: Label;
  index = -1;
  private shown = '';

  initData(offer: SkinOffer, index: number, selected: number, select: () => void, buy: () => void): void {
    const { type, id, name, price, origin, discount, status } = offer;
    this.index = index;
    this.lab_name.string = name;
    this.price.string = String(price);
    this.btn_buy.active = status === 0;
    this.owned.active = status !== 0;
    this.sellect_Item.active = index === selected;
    this.nd_discount.active = discount > 0;
    NodeTool.setLabelForChild(this.nd_discount, `${discount}折`);
    this.original_price.string = discount > 0 ? `原价${origin}` : '';
    onTap(this.node, () => select());
    onTap(this.btn_buy, buy);
    const shown = `${type} ${id}`;
    if (shown === this.shown) return;
    this.shown = shown;
    apc.dressUpCfg!.loadDress(this.node_skin, type, id, this.retainer, () => apc.dressUpCfg!.fit(this.node_skin, ROOM));
  }
}
