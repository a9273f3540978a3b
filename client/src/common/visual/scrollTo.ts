import type { Node, ScrollView } from '#engine';

/** Scrolls a column down until the row is visible. */
export function scrollTo(scroll: ScrollView, row: Node): void {
  row.parent!.layout?.updateLayout();
  const { height } = scroll.node;
  const bottom = -(row.y - row.height * row.anchorY);
  if (bottom > height) scroll.scrollToOffset({ x: 0, y: bottom - height });
}
