import { instantiate, type Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** A drop-down list below a button. */
export class GamePlayRecordSelectList extends XComponent {
  fill(names: readonly string[], choose: (entry: number) => void): void {
    const { node } = this;
    for (let at = node.children.length; at < names.length; at++) node.addChild(instantiate(node.children[0]!));
    node.children.forEach((entry, at) => this.fillEntry(entry, names[at], () => choose(at)));
  }

  private fillEntry(entry: Node, name: string | undefined, choose: () => void): void {
    entry.active = name !== undefined;
    if (name === undefined) return;
    NodeTool.setLabel(entry.getChildByName('label'), name);
    onTap(entry, choose, this);
  }
}
