import { bind, bindAll, Label, Node, Sprite, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import type { RowOf } from '#client/framework/config/ConfigType.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { XComponent } from '#client/framework/x-component.ts';
import type { ManorFactoryConfigType } from '../../generated/ManorFactoryConfigTable/ManorFactoryConfigType.ts';
import { makingTime, workTimeText } from '../core/privilege/workTime.ts';

const RED = 0xe4573f;
const BROWN = 0x5b3526;

/** What a factory makes: how long it takes, and what of. */
export class FactoryProduct extends XComponent {
  @bind(Sprite) sp_icon!: Sprite;
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_time!: Label;
  /** How many the warehouse has. */
  @bind(Label) lbl_stock!: Label;
  @bindAll(Node, 'nd_costs') costs!: Node[];

  show(product: RowOf<ManorFactoryConfigType>, retainer: Retainer): void {
    const { productType, productName, productCost, needLevel } = product;
    const isOpen = (apc.manorPlayer?.lv ?? 0) >= needLevel;
    this.lbl_name.string = productName;
    this.lbl_time.string = isOpen ? workTimeText(makingTime(product)) : `${needLevel}级`;
    const has = (item: number): number => apc.manorPlayer?.warehouse.get(item).count ?? 0;
    this.lbl_stock.string = isOpen ? `库存${has(productType)}` : '';
    const load = async (item: number, sprite: Sprite): Promise<void> => {
      const { value } = await retainer.load(R.common.intoRes(SpriteFrame, `public/items/${item}`));
      if (value && sprite.isValid) sprite.spriteFrame = value;
    };
    void load(productType, this.sp_icon);
    this.costs.forEach((node, i) => {
      const [item, count = 0] = productCost[i] ?? [];
      node.active = item !== undefined;
      if (item === undefined) return;
      void load(item, node.getChildByName('icon')!.sprite!);
      const label = node.getChildByName('count')!;
      label.label!.string = String(count);
      label.color = has(item) < count ? RED : BROWN;
    });
    if (isOpen) Gray.unsetAllChilds(this.node);
    else Gray.setAllChilds(this.node);
  }
}
