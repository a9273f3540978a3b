import { bind, Label, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { showGood } from '#client/src/common/showGood.ts';

const COLOUR = { enough: 0x885b4f, short: 0xd93131 } as const;
const PICTURE_SIZE = 50;

/** An item of an order: how many are needed and in stock. */
export class goodsNewItem extends XComponent {
  @bind(Node) spf_icon!: Node;
  @bind(Node) sp_complete!: Node;
  @bind(Label) lbl_have!: Label;
  @bind(Label) lbl_need!: Label;

  init({ id, cnt }: { id: number; cnt: number }): void {
    showGood(this.spf_icon, { id }, this.retainer, PICTURE_SIZE);
    const stock = farm.player?.warehouse.get(id).count ?? 0;
    this.lbl_have.string = String(Math.min(stock, cnt));
    this.lbl_have.node.color = stock >= cnt ? COLOUR.enough : COLOUR.short;
    this.lbl_need.string = `/${cnt}`;
    this.sp_complete.active = stock >= cnt;
  }
}
