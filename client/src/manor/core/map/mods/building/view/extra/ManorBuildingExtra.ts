import { Node, Skeleton, SkeletonData } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ManorMapComponent } from '../../../../view/render/ManorMapRenderable.ts';
import type { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';
import { BEAT } from '../base/WalkingFigure.ts';

/** What a building shows besides itself in one of its states. Made when the first building of a view needs it. */
export abstract class ManorBuildingExtra extends ManorMapComponent {
  protected view!: ManorBuildingViewBase;

  /** `isNews`: the building has come to its state before the player's eyes. */
  show(view: ManorBuildingViewBase, isNews: boolean): void {
    this.view = view;
    this.onShow(isNews);
  }

  protected abstract onShow(isNews: boolean): void;
  /** `isSeen`: the building stays, in another state. */
  abstract hide(isSeen: boolean): void;

  /** Plays one after the other, the last for ever. `path`: the skeleton among the farm's art. */
  protected figure(path: string, animations: readonly string[]): Node {
    const node = new Node();
    const skeleton = node.addComponent(Skeleton, { beat: BEAT });
    this.root.retainer.echo(() => (skeleton.paused = !this.root.isShowAnimal));
    void this.retainer.load(R['manor-res'].intoRes(SkeletonData, path)).then(({ value }) => {
      if (!value || !node.isValid) return;
      skeleton.data = value;
      animations.forEach((name, i) => skeleton.addAnimation(0, name, i === animations.length - 1));
    });
    return node;
  }

  /** A builder at the left or at the right lower edge of the site, turned to it; `away`: so many times farther out. */
  protected builder(side: -1 | 1, animation: string, away = 1): Node {
    const node = this.figure('spine/farm/build/jianzao', [animation]);
    const { width = 1, height = 1 } = this.root.linkedItem?.isoRect ?? {};
    const cells = (side === 1 ? width : height) * away;
    node.setPosition(side * cells * EDGE.x, -cells * EDGE.y);
    node.scale = SIZE;
    node.scaleX = -side * SIZE;
    return node;
  }
}

/** Of a builder, and how far from the middle he stands for each cell of the edge. */
const SIZE = 0.5;
const EDGE = { x: 44, y: 24 };
