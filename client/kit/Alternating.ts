import { Component } from '#engine';

const STEP_SECONDS = 0.7;

/** Shows the children of its node one after another, like running lights. */
export class Alternating extends Component {
  private shown = 0;

  override start(): void {
    this.schedule(() => {
      const { children } = this.node;
      this.shown = (this.shown + 1) % children.length;
      children.forEach((child, at) => (child.opacity = at === this.shown ? 255 : 0));
    }, STEP_SECONDS);
  }
}
