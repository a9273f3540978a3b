import { bind, Node } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { hear } from '../hear.ts';
import { ownPlay } from '../ownPlay.ts';

/** Shows on the player's turn when nothing in the hand beats the last play. */
export class CanNotOutArea extends XComponent {
  @bind(Node) canNotOut!: Node;

  override onLoad(): void {
    super.onLoad();
    NodeTool.onClickEnd(this.canNotOut, () => this.node.active && ownPlay.make([], 0), this);
    hear(this, () => (this.node.active = false), 'INITIACIVE_OUT_MYOUT');
  }
}
