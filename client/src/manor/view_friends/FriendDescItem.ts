import { bind, Label } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import { stripe } from '../../common/visual/childRows.ts';

/** The friend limit of a level. */
export class FriendDescItem extends XComponent {
  @bind(Label) lbl_level!: Label;
  @bind(Label) lbl_num!: Label;

  initData({ level, num }: { level: number; num: number }, index: number): void {
    stripe(this.node, index);
    this.lbl_level.string = `${level}级`;
    this.lbl_num.string = String(num);
  }
}
