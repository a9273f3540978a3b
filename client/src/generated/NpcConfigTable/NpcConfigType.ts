import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class NpcConfigType extends rowType({
  id: column.number,
  name: column.text,
  /** Portrait of the housekeeper. */
  url: column.text,
}) {}
