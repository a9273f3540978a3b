import { Component, tween } from '#engine';

const HALF = 1.1; // s

/** Rocks its node about the anchor, as a doll does. */
export class Rocking extends Component {
  degrees = 3;
  /** Seconds until it begins. */
  after = 0;

  override start(): void {
    const { node, degrees } = this;
    const sway = tween(node)
      .to(HALF, { angle: degrees }, { easing: 'sineInOut' })
      .to(HALF, { angle: -degrees }, { easing: 'sineInOut' });
    tween(node).delay(this.after).repeatForever(sway).start();
  }
}
