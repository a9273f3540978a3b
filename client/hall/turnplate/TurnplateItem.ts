import { bind, Component, Label, Node, type SpriteFrame } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';

declare global {
  interface ApcMembers {
    TurnplateItem: typeof TurnplateItem;
  }
}

const WIDTH = 70;

/** A prize on a wheel. */
export class TurnplateItem extends Component {
  @bind(Node) icon!: Node;
  @bind(Label, 'label') text!: Label;

  init(): void {}

  initRewardNode(frame: SpriteFrame | null, text: string): void {
    if (!this.isValid) return;
    this.updateRewardIcon(frame);
    this.setlabel(text);
  }

  updateRewardIcon(frame: SpriteFrame | null): void {
    NodeTool.setSpriteFrame(this.icon, frame);
    if (frame) this.icon.scale = WIDTH / this.icon.width;
  }

  setlabel(text: string): void {
    this.text.string = text;
  }

  /** @outside */
  setIconSize({ width, height }: { width: number; height: number }): void {
    this.icon.setSize(width, height);
  }
}

apc.defineVar('TurnplateItem', TurnplateItem);
