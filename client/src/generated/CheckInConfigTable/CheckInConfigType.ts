import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class CheckInConfigType extends rowType({
  id: column.number,
  /** 1 for each day, 2 for a count of signed days. */
  dtype: column.number,
  /** The day, or the count. */
  day: column.number,
  reward: column.items,
}) {}
