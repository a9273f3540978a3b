import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** The gift for the first payment, by day. */
export class FirstChargeConfigType extends rowType({
  day: column.number,
  propaganda1: column.text,
  propaganda2: column.text,
  maleReward: column.items,
  femaleReward: column.items,
}) {}
