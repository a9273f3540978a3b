import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class FeedFacProConfigType extends rowType({
  id: column.number,
  /** Price of the slot; empty for the first ones. */
  currency: column.items,
}) {}
