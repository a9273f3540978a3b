import { XComponent } from '#client/framework/x-component.ts';

/** Base class of the pages of the friends dialog. */
export class FriendCommonScript extends XComponent {
  showUI(): void {
    this.node.active = true;
    this.renderUI();
  }
  hideUI(): void {
    this.node.active = false;
  }
  renderUI(): void {}
}
