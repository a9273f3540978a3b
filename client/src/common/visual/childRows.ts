// Lists whose rows are copies of the first child.

import { instantiate, type Node } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';

/** Fills one child for each item. Missing children are copied from the first, surplus ones are hidden. */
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

/** Shows the background of every second row. */
export const stripe = (row: Node, index: number): void =>
  NodeTool.setActivity(row.getChildByName('tableitem_bg'), index % 2 === 0);
