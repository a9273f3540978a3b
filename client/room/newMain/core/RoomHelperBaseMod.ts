import { events } from '#client/framework/event/event-hub.ts';
import { XObject } from '#client/framework/x-object.ts';
import type { RoomElementView } from './RoomElementView.ts';

/** Helper of one layer of the table. It outlives the layer, knows its positions, and handles its events. */
export class RoomHelperBaseMod<V extends RoomElementView = RoomElementView> extends XObject {
  view: V | undefined = undefined;

  resigerView(view: V): void {
    this.offEvent();
    this.view = view;
    this.onEvent();
  }

  /** A view that another one has replaced is ignored. */
  cancelView(view: RoomElementView | undefined = this.view): void {
    if (view !== this.view) return;
    this.offEvent();
    this.view = undefined;
  }

  onEvent(): void {}

  offEvent(): void {
    events.offThisArg(this);
  }
}
