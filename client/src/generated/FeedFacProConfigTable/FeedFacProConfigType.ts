import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class FeedFacProConfigType extends rowType({
  id: column.number,
  /** What it costs; nothing for the first ones. */
  currency: column.items,
}) {}
