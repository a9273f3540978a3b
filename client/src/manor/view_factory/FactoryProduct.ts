import { bind, bindAll, Label, Node, Sprite } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { makingTime, workTimeText } from '../core/privilege/workTime.ts';
import { isOpen, type Product, showCosts, showItem } from './products.ts';

/** A product that the factory can make, with its time and materials. */
export class FactoryProduct extends XComponent {
  @bind(Sprite) sp_icon!: Sprite;
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_time!: Label;
  /** Amount in the warehouse. */
  @bind(Label) lbl_stock!: Label;
  @bindAll(Node, 'nd_costs') costs!: Node[];

  show(product: Product, retainer: Retainer): void {
    const { productType, productName, productCost, needLevel } = product;
    const canMake = isOpen(product);
    this.lbl_name.string = productName;
    this.lbl_time.string = canMake ? workTimeText(makingTime(product)) : `${needLevel}级`;
    this.lbl_stock.string = canMake ? `库存${farm.player?.warehouse.get(productType).count ?? 0}` : '';
    void showItem(productType, this.sp_icon, retainer);
    showCosts(this.costs, productCost, retainer, String);
    if (canMake) Gray.unsetAllChilds(this.node);
    else Gray.setAllChilds(this.node);
  }
}
