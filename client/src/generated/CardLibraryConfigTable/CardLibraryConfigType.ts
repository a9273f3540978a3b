import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** An example of a play with wild cards. */
export class CardLibraryConfigType extends rowType({
  id: column.number,
  /** Number that identifies the kind of play. */
  tzz: column.number,
  type: column.number,
  desc: column.text,
  /** Card codes. */
  card: column.numbers,
  /** Card ranks that count as wild. */
  wild: column.numbers,
}) {}
