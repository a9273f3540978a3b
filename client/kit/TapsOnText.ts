import { Component } from '#engine';

/** Makes a tap on the text beside a check box or button count as a tap on the box itself. */
export class TapsOnText extends Component {
  override onLoad(): void {
    // A node with a touch listener passes the touch on to its parents.
    this.node.getChildByName('label')?.on('touch-start', () => {});
  }
}
