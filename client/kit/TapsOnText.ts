import { Component } from '#engine';

/** A tap on the text beside a box or a button counts as one on it. */
export class TapsOnText extends Component {
  override onLoad(): void {
    // Who hears a touch passes it on to the nodes above.
    this.node.getChildByName('label')?.on('touch-start', () => {});
  }
}
