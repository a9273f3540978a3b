import { XComponent } from '../x-component.ts';

/**
 * Stands on every row of a list; a class of rows may extend it. A picture that arrives late first looks whether the row
 * still shows its item.
 */
export class ListItem extends XComponent {
  /** The index of the item that the row shows; -1 while it waits for one. */
  listId = -1;
}
