import { Component } from '#engine';
import { view } from '#client/framework/view/View.ts';

/** Moves its node across the window, again and again. */
export class Drifting extends Component {
  /** Units per second; negative to the left. */
  speed = 10;
  /** How far it moves up and down, and the seconds for that. */
  swell = 0;
  period = 4;
  private passed = 0;
  private lift = 0;

  override update(dt: number): void {
    const { node, speed, swell } = this;
    this.passed += dt;
    const lift = swell * Math.sin((2 * Math.PI * this.passed) / this.period);
    node.y += lift - this.lift;
    this.lift = lift;
    node.x += speed * dt;
    const end = (view.win_size.width + node.width * Math.abs(node.scaleX)) / 2;
    if (Math.abs(node.x) > end && Math.sign(node.x) === Math.sign(speed)) node.x = -Math.sign(speed) * end;
  }
}
