import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A way to get an item. */
export class ItemPathConfigType extends rowType({
  pathId: column.number,
  pathName: column.text,
  pathIcon: column.number,
  pathDec: column.text,
  /** Kind of jump, as in the farm's tasks. */
  skipType: column.number,
  skip: column.number,
  skipSub: column.number,
}) {}
