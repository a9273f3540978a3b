import type { Node } from '#engine';
import { view } from '#client/framework/view/View.ts';

/** Makes a mask cover the window, wherever its parent stands. */
export function coverScreen(mask: Node): void {
  const { width, height } = view.win_size;
  mask.setSize(width, height);
  const { x, y } = mask.parent!.toLocal({ x: width / 2, y: height / 2 });
  mask.setPosition(x, y);
}
