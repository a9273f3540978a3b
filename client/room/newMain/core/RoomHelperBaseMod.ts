import { events } from '#client/framework/event/event-hub.ts';
import { XObject } from '#client/framework/x-object.ts';
import type { RoomElementView } from './RoomElementView.ts';

/** Stands beside a layer of the table, and outlives it: knows where things are, and hears events for it. */
export class RoomHelperBaseMod<V extends RoomElementView = RoomElementView> extends XObject {
  view: V | undefined = undefined;

  resigerView(view: V): void {
    this.offEvent();
    this.view = view;
    this.onEvent();
  }

  /** A view that another one has replaced changes nothing any more. */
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
