import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class NpcConfigType extends rowType({
  id: column.number,
  name: column.text,
  /** Picture among the housekeepers. */
  url: column.text,
}) {}
