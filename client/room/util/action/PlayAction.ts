import { type Component, Node, stopTweens } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';

interface EffectLayer extends Component {
  putNode(node: Node, kind: number): void;
}

/** Base class of the effects for big plays. The effects' layer takes them from an object pool, and they return to it. */
export abstract class PlayAction extends XComponent {
  /** Index of the object pool: 0 bomb, 1 plane, 2 rocket, 3 straight. */
  protected abstract readonly kind: number;

  protected end(...moving: (Node | Component)[]): void {
    for (const part of moving) stopTweens(part instanceof Node ? part : part.node);
    this.unscheduleAllCallbacks();
    const layer = this.node.parent?.getComponent('OutCardAnimated') as EffectLayer | null | undefined;
    layer?.putNode(this.node, this.kind);
  }

  /** Shakes the table, if the effect has a `VibrateScreen`. */
  protected shake(): void {
    (this.node.getComponent('VibrateScreen') as (Component & { play(): void }) | null)?.play();
  }
}
