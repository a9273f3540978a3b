import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A reward for logging in. */
export class RegisterConfigType extends rowType({
  id: column.number,
  /** 1: for each day, 2: for a number of days. */
  type: column.number,
  day: column.number,
  /** Id of the chest's picture, or "-1". */
  icon: '' as string | number,
  /** Pairs of item and amount. Daily beans have a third number. */
  reward: [] as readonly (readonly number[])[],
  extraReward: column.items,
}) {}
