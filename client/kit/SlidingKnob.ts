import { Component, Toggle } from '#engine';

/** Distance from the middle of the switch. */
const KNOB_X = 36;
const SLIDE_SECONDS = 0.1;

/** Slides the knob of a switch to the side that is on. */
export class SlidingKnob extends Component {
  private get goal(): number {
    return this.node.parent!.getComponent(Toggle)!.isChecked ? KNOB_X : -KNOB_X;
  }

  override start(): void {
    this.node.x = this.goal;
  }

  override update(dt: number): void {
    const way = this.goal - this.node.x;
    const step = (2 * KNOB_X * dt) / SLIDE_SECONDS;
    if (way !== 0) this.node.x += Math.sign(way) * Math.min(Math.abs(way), step);
  }
}
