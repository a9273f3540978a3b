import type { Node } from '#engine';
import type { XComponent } from '#client/framework/x-component.ts';
import { footDrop, Shape, shiftForShape } from '../../main/ui/shape.ts';
import { roomClassics } from './RoomClassics.ts';

/** Moves a part of a view seat along with the seat when the screen has another shape. */
export function followSeat(owner: XComponent, node: Node, seat: number): void {
  shiftForShape(owner, node, (shape) => ({
    x: shape === Shape.long ? roomClassics.outwards(seat) : 0,
    y: seat === 0 ? -footDrop() : 0,
  }));
}
