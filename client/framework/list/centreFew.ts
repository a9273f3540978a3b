import type { List } from './List.ts';

/** Items that don't fill a list across the screen stand in its middle. */
export function centreFew({ node, content }: List): void {
  node.x = Math.max(0, (node.width - content.width) / 2);
}
