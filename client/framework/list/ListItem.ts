import { XComponent } from '../x-component.ts';

/**
 * Every row of a list has this component; row classes may extend it. Before showing a picture that arrives late, compare
 * `listId`: the row may show another item by then.
 */
export class ListItem extends XComponent {
  /** Index of the item that the row shows, or -1 while the row is unused. */
  listId = -1;
}
