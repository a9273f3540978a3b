import { Component } from './component.ts';
import type { Vec2 } from './values.ts';
import { Changed } from './view.ts';
import { watched } from './watched.ts';

/** Clips its node and the children to the node's box or the ellipse in it. `inverted` shows only what is outside. */
export class Mask extends Component {
  static override readonly slot = 'mask';
  static override readonly saved = ['shape', 'inverted'];

  @watched shape: 'rect' | 'ellipse' = 'rect';
  @watched inverted = false;

  override onAttached(): void {
    this.refresh();
  }

  override onBoxChanged(): void {
    this.refresh();
  }

  refresh(): void {
    this.node.view?.changed(Changed.quads);
  }

  /** Whether the mask lets this world point be seen. */
  shows(world: Vec2): boolean {
    return !this.enabled || this.covers(world) !== this.inverted;
  }

  private covers(world: Vec2): boolean {
    const { node } = this;
    if (this.shape === 'rect') return node.hitTest(world);
    const { x, y } = node.toLocal(world);
    const across = x / node.width + node.anchorX - 0.5;
    const up = y / node.height + node.anchorY - 0.5;
    return Math.hypot(across, up) <= 0.5;
  }
}
