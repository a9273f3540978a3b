import type { Node } from '#engine';
import { view } from '#client/framework/view/View.ts';
import type { XComponent } from '#client/framework/x-component.ts';
import { rData } from '../tableinfo/RData.ts';

/** Values of the room's `screenType`. */
export const Shape = { usual: 1, long: 2, pad: 3 } as const;

/** Height of a window that is not taller than usual. */
const HEIGHT = 750;
/** How far the foot of this window lies below the usual one. Parts of the player's own seat move by it. */
export const footDrop = (): number => (view.win_size.height - HEIGHT) / 2;

/** Runs `fit` for the shape of the screen, and again when the window changes its shape. */
export function forShape(owner: XComponent, fit: (shape: number) => void): void {
  fit(rData.screenType);
  owner.retainer.on(view.adapter.event.ON_RESIZED, fit, owner);
}

/** Moves a node by the offset that the shape of the screen needs. */
export function shiftForShape(
  owner: XComponent,
  node: Node,
  shiftOf: (shape: number) => { x?: number; y?: number },
): void {
  let last = { x: 0, y: 0 };
  forShape(owner, (shape) => {
    const { x = 0, y = 0 } = shiftOf(shape);
    node.x += x - last.x;
    node.y += y - last.y;
    last = { x, y };
  });
}
