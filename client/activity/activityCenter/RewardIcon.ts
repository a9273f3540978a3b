import { bind, Label, type Node, Node as NodeType, type SpriteFrame } from '#engine';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { GoodKind } from '#protocol/numbers.ts';

const WIDTH = 80;
const LONG = 10_000;

/** A small picture of a reward, with its amount. */
export abstract class RewardIcon extends XComponent {
  @bind(NodeType) icon!: Node;
  @bind(Label) lab_count!: Label;
  private shown = 0;

  protected showItem(id: number, count: number): void {
    this.lab_count.string = `x${count >= LONG ? calcValueZh(count) : count}`;
    this.shown = id;
    const { url } = ConfigMgr.getConfigInfo(GoodKind.Item, id);
    void ModLoadAsset.loadGather(GoodKind.Item, url, this.retainer).then((picture) => {
      if (this.isValid && this.shown === id) this.put(picture);
    });
  }

  protected put(picture: SpriteFrame | null, smaller = 0): void {
    if (!picture) return;
    NodeTool.setSpriteFrame(this.icon, picture);
    this.icon.scale = WIDTH / this.icon.width - smaller;
  }
}
