// Rows and cells that are copies of the first one.

import { instantiate, type Node } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';

/** Shows a child for each item: missing ones are copied from the first, the rest is hidden. */
export function fillChildren<T>(
  parent: Node,
  items: readonly T[],
  fill: (child: Node, item: T, index: number) => void,
) {
  const first = parent.children[0]!;
  while (parent.children.length < items.length) parent.addChild(instantiate(first));
  parent.children.forEach((child, index) => {
    child.active = index < items.length;
    if (child.active) fill(child, items[index]!, index);
  });
}

/** Every other row has a ground of its own. */
export const stripe = (row: Node, index: number): void =>
  NodeTool.setActivity(row.getChildByName('tableitem_bg'), index % 2 === 0);
