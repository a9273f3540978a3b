import { bind, Component, Label, Node, type SpriteFrame, type Vec2 } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';

declare global {
  interface Doors {
    ItemChange?: typeof ItemChange;
  }
}

const ICON = 110;

/** An item of a reward: picture, amount and name. */
export class ItemChange extends Component {
  @bind(Node) nd_rewardIconUnder!: Node;
  @bind(Node, 'icon_border/icon_item_on') nd_rewardIconOn!: Node;
  @bind(Label) ltxt_rewardCount!: Label;
  @bind(Label) ltxt_rewardWrite!: Label;
  @bind(Label) lbl_useCount!: Label;

  init(count?: string, name?: string): void {
    this.ltxt_rewardCount.string = count ?? '';
    this.setRewardWrite(name);
    this.lbl_useCount.string = '';
  }

  setRewardWrite(name?: string): void {
    this.ltxt_rewardWrite.string = name ?? '';
  }

  /** Shows in how many hands the item can be used, instead of the amount. */
  setUseCount(count: number): void {
    this.lbl_useCount.string = `可使用${count}局`;
    this.ltxt_rewardCount.string = '';
  }

  setIconOn(picture: SpriteFrame | null): void {
    fill(this.nd_rewardIconOn, picture);
  }

  /** @outside */
  setIconUnder(picture?: SpriteFrame | null): void {
    this.nd_rewardIconUnder.active = Boolean(picture);
    if (picture) fill(this.nd_rewardIconUnder, picture);
  }

  setIconPos({ x, y }: Vec2): void {
    this.nd_rewardIconOn.setPosition(x, y);
  }

  reset(): void {
    this.setIconOn(null);
    this.ltxt_rewardCount.string = '';
    this.ltxt_rewardWrite.string = '';
  }
}

function fill(node: Node, picture: SpriteFrame | null): void {
  NodeTool.setSpriteFrame(node, picture);
  if (picture) node.scale = ICON / node.width;
}

apc.defineVar('ItemChange', ItemChange);
