import { XComponent } from '#client/framework/x-component.ts';

/** Base class of the table's layers. */
export class RoomElementView extends XComponent {}
