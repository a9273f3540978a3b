import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A reward for days with a login. */
export class RegisterConfigType extends rowType({
  id: column.number,
  /** 1 for each day, 2 for a count of days. */
  type: column.number,
  day: column.number,
  /** A chest, or "-1". */
  icon: '' as string | number,
  /** Pairs of item and amount; daily beans carry a third number. */
  reward: [] as readonly (readonly number[])[],
  extraReward: column.items,
}) {}
