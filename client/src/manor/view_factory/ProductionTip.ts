import { bind, bindAll, Label, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { makingTime, workTimeText } from '../core/privilege/workTime.ts';
import { isOpen, type Product, showCosts } from './products.ts';

const GAP = 30;
/** Upper edge of the area in which the tip can stand. */
const TOP = 240;

/** A tip next to a product with its requirements, or next to the population with its use. The next touch hides it. */
export class ProductionTip extends XComponent {
  @bind(Node) nd_panel!: Node;
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_level!: Label;
  @bind(Label) lbl_stock!: Label;
  @bind(Label) lbl_time!: Label;
  @bindAll(Node, 'nd_costs') costs!: Node[];
  @bind(Node) lbl_how!: Node;

  override onLoad(): void {
    super.onLoad();
    // Don't swallow the touch, because it may start dragging the product.
    NodeTool.setSwallowTouches(this.node, false);
    NodeTool.onTouchStart(this.node, () => (this.node.active = false), this);
  }

  show(product: Product, cell: Node, retainer: Retainer): void {
    this.node.active = true;
    const { productType, productName, productCost, needLevel, harvest } = product;
    const canMake = isOpen(product);
    this.lbl_name.string = `${productName} x${harvest[0]?.[1] ?? 1}`;
    this.lbl_level.string = `需要达到${needLevel}级`;
    this.lbl_stock.string = `在仓库中: ${farm.player?.warehouse.get(productType).count ?? 0}`;
    this.lbl_time.string = `需要时间: ${workTimeText(makingTime(product))}`;
    this.lbl_level.node.active = !canMake;
    for (const node of [this.lbl_stock.node, this.lbl_time.node, this.costs[0]!.parent!, this.lbl_how])
      node.active = canMake;
    showCosts(this.costs, productCost, retainer, (need, stock) => `${stock}/${need}`);
    this.place(cell);
  }

  /** Explains below the notice what the population is for. */
  showStaff(help: Node): void {
    this.node.active = true;
    this.lbl_name.string = '庄园人口';
    this.lbl_level.string = '居民越多，\n能建的农田和工厂越多';
    this.lbl_level.node.active = true;
    for (const node of [this.lbl_stock.node, this.lbl_time.node, this.costs[0]!.parent!, this.lbl_how])
      node.active = false;
    this.nd_panel.layout!.updateLayout();
    const { x, y } = this.node.toLocal(help.toWorld());
    const { width, height } = this.nd_panel;
    this.nd_panel.setPosition(x + (help.width - width) / 2, y - (help.height + height) / 2 - GAP);
  }

  private place(cell: Node): void {
    this.nd_panel.layout!.updateLayout();
    const { x, y } = this.node.toLocal(cell.toWorld());
    this.nd_panel.setPosition(
      x - (cell.width + this.nd_panel.width) / 2 - GAP,
      Math.min(y, TOP - this.nd_panel.height / 2),
    );
  }
}
