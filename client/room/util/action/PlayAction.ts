import { type Component, Node, stopTweens } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';

interface EffectLayer extends Component {
  putNode(node: Node, kind: number): void;
}

/** The greeting of a big play. Its layer makes it, starts it, and takes it back. */
export abstract class PlayAction extends XComponent {
  /** The layer's pool: 0 bomb, 1 plane, 2 rocket, 3 straight. */
  protected abstract readonly kind: number;

  protected end(...moving: (Node | Component)[]): void {
    for (const part of moving) stopTweens(part instanceof Node ? part : part.node);
    this.unscheduleAllCallbacks();
    const layer = this.node.parent?.getComponent('OutCardAnimated') as EffectLayer | null | undefined;
    layer?.putNode(this.node, this.kind);
  }

  /** Shakes the table, where the effect can. */
  protected shake(): void {
    (this.node.getComponent('VibrateScreen') as (Component & { play(): void }) | null)?.play();
  }
}
