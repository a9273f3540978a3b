import { Component } from '../component.ts';
import type { Node } from '../node.ts';
import type { TouchEvent } from '../touch.ts';
import { callHandler } from './handler.ts';
import type { Handler } from './handler.ts';

/** Places its child "Handle" between the left and right end of the node. Only dragging calls the handler, code doesn't. */
export class Slider extends Component {
  static override readonly saved = ['progress'];

  handler: Handler | null = null;
  private value = 0;

  /** 0 to 1 */
  get progress(): number {
    return this.value;
  }

  set progress(value: number) {
    this.value = Math.min(1, Math.max(0, value || 0));
    if (this.node) this.show();
  }

  get handle(): Node | null {
    return this.node.getChildByName('Handle');
  }

  override onAttached(): void {
    this.show();
    this.node.on('touch-start', this.dragged, this);
    this.node.on('touch-move', this.dragged, this);
  }

  override onBoxChanged(): void {
    this.show();
  }

  private show(): void {
    const { handle, node } = this;
    if (handle) handle.x = (this.value - node.anchorX) * node.width;
  }

  private dragged(event: TouchEvent): void {
    const { node } = this;
    if (!this.enabled || node.width === 0) return;
    const before = this.value;
    this.progress = node.toLocal(event.getLocation()).x / node.width + node.anchorX;
    if (this.value !== before) callHandler(this, this.handler);
  }
}
