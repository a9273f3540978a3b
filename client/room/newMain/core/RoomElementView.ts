import { XComponent } from '#client/framework/x-component.ts';

/** The base of the table's layers. */
export class RoomElementView extends XComponent {}
