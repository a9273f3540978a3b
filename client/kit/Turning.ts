import { Component, tween } from '#engine';

const TURN_SECONDS = 20;

/** Rotates its node without end. */
export class Turning extends Component {
  override start(): void {
    tween(this.node)
      .repeatForever(tween(this.node).by(TURN_SECONDS, { angle: -360 }))
      .start();
  }
}
