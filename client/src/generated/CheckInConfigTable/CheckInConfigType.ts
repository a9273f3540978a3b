import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class CheckInConfigType extends rowType({
  id: column.number,
  /** 1: for each day, 2: for a number of days with a sign-in. */
  dtype: column.number,
  /** The day, or the number of days. */
  day: column.number,
  reward: column.items,
}) {}
