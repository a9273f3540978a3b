import { bind, Label, type SpriteFrame, stopTweens, tween } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** A word beside a seat. It pops up each time it shows. */
export class UserTipsSet extends XComponent {
  @bind(Label) label!: Label;

  override onEnable(): void {
    stopTweens(this.node);
    this.node.scale = 1;
    tween(this.node).to(0.2, { scale: 1.3 }).to(0.1, { scale: 1 }).start();
  }

  changeLabel(text: string): void {
    NodeTool.setLabel(this.label, text);
  }

  /** @outside */
  setImg(frame: SpriteFrame): void {
    NodeTool.setSpriteFrame(this.node, frame);
  }
}
