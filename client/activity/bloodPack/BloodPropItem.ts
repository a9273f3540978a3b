import { bind, Label, Node, type SpriteFrame } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';

const PICTURE = 65;

/** An item in a pack of blood coins. @outside */
export class BloodPropItem extends XComponent {
  @bind(Node) icon!: Node;
  @bind(Node) short_bg!: Node;
  @bind(Label) label!: Label;
  /** By position in the pack. */
  spf_short_bg: SpriteFrame[] = [];
  data: { tid: number; num: number } | null = null;
  /** From 1. */
  index = 1;

  setIndex(index: number): void {
    this.index = index;
  }

  initData(data: { tid: number; num: number }): void {
    this.data = data;
    void showPicture(this.icon, ModLoadAsset.loadRes(data.tid, this.retainer), PICTURE);
    NodeTool.setSpriteFrame(this.short_bg, this.spf_short_bg[this.index - 1] ?? null);
    this.label.string = `x${data.num}`;
  }
}
