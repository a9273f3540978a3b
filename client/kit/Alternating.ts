import { Component } from '#engine';

const TURN = 0.7; // s

/** Shows one of its node's children after the other, like the lamps of a rim. */
export class Alternating extends Component {
  private shown = 0;

  override start(): void {
    this.schedule(() => {
      const { children } = this.node;
      this.shown = (this.shown + 1) % children.length;
      children.forEach((child, at) => (child.opacity = at === this.shown ? 255 : 0));
    }, TURN);
  }
}
