import { Component } from '../component.ts';
import type { Node } from '../node.ts';

/** Gives its child "bar" a part of the full length. The child's width may also be tweened directly. */
export class ProgressBar extends Component {
  static override readonly saved = ['totalLength', 'reverse', 'progress'];

  /** By default the width that the bar has at first. */
  totalLength = 0;
  /** Fills from the right. */
  reverse = false;
  bar!: Node;
  private value = 1;

  /** Drawn from 0 to 1, whatever it is. */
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
    // With less its round ends would be squeezed, and stand out of the groove.
    bar.width = width > 0 ? Math.max(width, Math.min(bar.height, totalLength)) : 0;
  }
}
