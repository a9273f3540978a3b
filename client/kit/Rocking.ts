import { Component, tween } from '#engine';

const HALF_SWING_SECONDS = 1.1;

/** Rocks its node from side to side around its anchor. */
export class Rocking extends Component {
  degrees = 3;
  /** Delay in seconds. */
  after = 0;

  override start(): void {
    const { node, degrees } = this;
    const sway = tween(node)
      .to(HALF_SWING_SECONDS, { angle: degrees }, { easing: 'sineInOut' })
      .to(HALF_SWING_SECONDS, { angle: -degrees }, { easing: 'sineInOut' });
    tween(node).delay(this.after).repeatForever(sway).start();
  }
}
