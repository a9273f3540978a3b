import { Component } from '../component.ts';
import type { Node } from '../node.ts';

/** Sets the width of its child "bar". That width may also be tweened directly. */
export class ProgressBar extends Component {
  static override readonly saved = ['totalLength', 'reverse', 'progress'];

  /** By default the bar's initial width. */
  totalLength = 0;
  /** Fills from the right. */
  reverse = false;
  bar!: Node;
  private value = 1;

  /** Values outside of 0 to 1 are kept but drawn as 0 or 1. */
  get progress(): number {
    return this.value;
  }

  set progress(value: number) {
    this.value = value || 0;
    if (this.node) this.show();
  }

  override onAttached(): void {
    const { node } = this;
    this.bar ??= node.getChildByName('bar') ?? node.children[0] ?? node;
    this.totalLength ||= this.bar.width || node.width;
    const side = this.reverse ? 1 : 0;
    if (this.bar !== node) this.bar.x += (side - this.bar.anchorX) * this.bar.width;
    this.bar.anchorX = side;
    this.show();
  }

  private show(): void {
    const { bar, totalLength } = this;
    const width = totalLength * Math.min(1, Math.max(0, this.value));
    // If the bar were narrower than high, its round ends would be distorted.
    bar.width = width > 0 ? Math.max(width, Math.min(bar.height, totalLength)) : 0;
  }
}
