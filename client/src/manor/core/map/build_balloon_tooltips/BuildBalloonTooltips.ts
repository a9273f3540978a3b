// Balloons with items above buildings, such as finished products. Views are pooled.

import { bind, instantiate, Node, type Prefab, Sprite, SpriteFrame, type Vec2 } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { Retainer } from '#client/framework/retainer/retainer.ts';
import { XComponent } from '#client/framework/x-component.ts';

declare global {
  interface Doors {
    /** Only set while the player is on the farm. */
    buildBalloonTooltips?: BuildBalloonTooltips;
    loadBuildBalloonTooltips?: () => Promise<void>;
  }
}

const SIZE = 72;
const POOLED = 25;

export class BuildBalloonTooltipsView extends XComponent {
  @bind(Node) nd_content!: Node;

  showTip(itemIds: readonly number[]): void {
    this.nd_content.destroyAllChildren();
    for (const id of [...new Set(itemIds)].sort((a, b) => a - b)) {
      const icon = new Node(`item-${id}`);
      icon.setSize(SIZE, SIZE);
      const sprite = icon.addComponent(Sprite);
      this.nd_content.addChild(icon);
      void this.retainer.load(R.common.intoRes(SpriteFrame, `public/items/${id}`)).then(({ value }) => {
        if (value && icon.isValid) sprite.spriteFrame = value;
      });
    }
  }
}

/** A visible balloon. Setting `num` updates or removes it. */
export interface BalloonTip {
  num: number;
  comp: BuildBalloonTooltipsView;
}

export class BuildBalloonTooltips {
  private readonly free: BuildBalloonTooltipsView[] = [];
  private readonly shown = new Map<number, BuildBalloonTooltipsView>();
  private last = 0;
  private readonly retainer = new Retainer();

  private prefab!: Prefab;

  static async load(): Promise<BuildBalloonTooltips | undefined> {
    const tips = new BuildBalloonTooltips();
    const { value } = await tips.retainer.load(R['manor-corePre'].build_balloon_tooltips.view.BuildBalloonTooltipsView);
    if (!value) return undefined;
    tips.prefab = value;
    return tips;
  }

  showTip(itemIds: readonly number[], parent: Node, { x, y }: Vec2 = { x: 0, y: 20 }): BalloonTip {
    const comp = this.free.pop() ?? instantiate(this.prefab).getComponent(BuildBalloonTooltipsView)!;
    const num = ++this.last;
    this.shown.set(num, comp);
    comp.node.setPosition(x, y);
    parent.addChild(comp.node);
    comp.showTip(itemIds);
    return { num, comp };
  }

  updateTip(num: number, itemIds: readonly number[]): void {
    this.shown.get(num)?.showTip(itemIds);
  }

  hideTip(num: number): void {
    const comp = this.shown.get(num);
    this.shown.delete(num);
    if (!comp?.isValid) return;
    comp.node.removeFromParent();
    if (this.free.length < POOLED) this.free.push(comp);
    else comp.node.destroy();
  }

  clear(): void {
    for (const { node } of this.free.splice(0)) node.destroy();
    this.shown.clear();
    this.retainer.dispose();
  }
}

export let live: BuildBalloonTooltips | undefined;
apc.defineGetter('buildBalloonTooltips', () => live);
apc.defineVar('loadBuildBalloonTooltips', async () => {
  live = await BuildBalloonTooltips.load();
});
