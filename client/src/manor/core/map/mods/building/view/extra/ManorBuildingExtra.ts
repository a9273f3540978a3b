import { Node, Skeleton, SkeletonData } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ManorMapComponent } from '../../../../view/render/ManorMapRenderable.ts';
import type { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';
import { BEAT } from '../base/WalkingFigure.ts';

/** Base class for what a building shows only in one of its states. Created when a view first needs it. */
export abstract class ManorBuildingExtra extends ManorMapComponent {
  protected view!: ManorBuildingViewBase;

  /** `isNews`: the building has just entered the state on the screen. */
  show(view: ManorBuildingViewBase, isNews: boolean): void {
    this.view = view;
    this.onShow(isNews);
  }

  protected abstract onShow(isNews: boolean): void;
  /** `isSeen`: the building stays on the screen in another state. */
  abstract hide(isSeen: boolean): void;

  /** Plays the animations in turn and repeats the last one. `path`: the skeleton in `manor-res`. */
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

  /** Adds a builder at the lower left or right edge of the site, facing it. `away`: multiplies the distance. */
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

/** Scale of a builder, and the distance from the middle per cell of the edge. */
const SIZE = 0.5;
const EDGE = { x: 44, y: 24 };
