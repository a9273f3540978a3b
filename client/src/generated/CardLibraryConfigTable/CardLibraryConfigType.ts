import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A sample play with wild cards. */
export class CardLibraryConfigType extends rowType({
  id: column.number,
  /** The play's feature value. */
  tzz: column.number,
  type: column.number,
  desc: column.text,
  /** Card codes. */
  card: column.numbers,
  /** Figures that count as wild. */
  wild: column.numbers,
}) {}
