import { bind, Label, Node, Sprite, type SpriteFrame } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';

const GRANTED = 2;

export class freeGiftRewardItem extends XComponent {
  @bind(Sprite) icon!: Sprite;
  @bind(Node) nd_alreadyGet!: Node;
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_count!: Label;

  initData(gift: { state: number; iconSpf: SpriteFrame | null; name: string; count: string }): void {
    this.nd_alreadyGet.active = gift.state === GRANTED;
    this.icon.spriteFrame = gift.iconSpf;
    this.lbl_name.string = gift.name;
    this.lbl_count.string = gift.count;
  }
}
