import { Component, Toggle } from '#engine';

/** From the middle of the switch. */
const REACH = 36;
const TIME = 0.1; // s

/** The knob of a switch slides to the side that is on. */
export class SlidingKnob extends Component {
  private get goal(): number {
    return this.node.parent!.getComponent(Toggle)!.isChecked ? REACH : -REACH;
  }

  override start(): void {
    this.node.x = this.goal;
  }

  override update(dt: number): void {
    const way = this.goal - this.node.x;
    const step = (2 * REACH * dt) / TIME;
    if (way !== 0) this.node.x += Math.sign(way) * Math.min(Math.abs(way), step);
  }
}
