import type { Node } from '#engine';
import { view } from '#client/framework/view/View.ts';
import type { XComponent } from '#client/framework/x-component.ts';
import { rData } from '../tableinfo/RData.ts';

/** `screenType` of the room. */
export const Shape = { usual: 1, long: 2, pad: 3 } as const;

/** Of a window that is not taller than usual. */
const HEIGHT = 750;
/** How far the foot of this window lies below the usual one, for what belongs to the player's own seat. */
export const footDrop = (): number => (view.win_size.height - HEIGHT) / 2;

/** Does this for the shape of the screen, and again when the window takes another one during a hand. */
export function forShape(owner: XComponent, fit: (shape: number) => void): void {
  fit(rData.screenType);
  owner.retainer.on(view.adapter.event.ON_RESIZED, fit, owner);
}

/** Moves a node off its place by as much as the shape of the screen asks for. */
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
