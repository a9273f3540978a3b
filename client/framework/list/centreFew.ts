import type { List } from './List.ts';

/** Centres a horizontal list whose items don't fill it. */
export function centreFew({ node, content }: List): void {
  node.x = Math.max(0, (node.width - content.width) / 2);
}
