import { Component, tween } from '#engine';

/** Seconds of one turn. */
const TURN = 20;

/** Turns without end. */
export class Turning extends Component {
  override start(): void {
    tween(this.node)
      .repeatForever(tween(this.node).by(TURN, { angle: -360 }))
      .start();
  }
}
