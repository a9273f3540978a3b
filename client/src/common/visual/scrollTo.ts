import type { Node, ScrollView } from '#engine';

/** Scrolls a column down to one of its rows, only as far as that is out of sight. */
export function scrollTo(scroll: ScrollView, row: Node): void {
  row.parent!.layout?.updateLayout();
  const { height } = scroll.node;
  const bottom = -(row.y - row.height * row.anchorY);
  if (bottom > height) scroll.scrollToOffset({ x: 0, y: bottom - height });
}
