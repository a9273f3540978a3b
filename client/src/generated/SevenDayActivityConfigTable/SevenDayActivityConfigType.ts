import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A chest of the farm's first seven days. */
export class SevenDayActivityConfigType extends rowType({
  taskId: column.number,
  /** Points that it takes. */
  integral: column.number,
  chestIcon: column.number,
  Reward: column.items,
  Reward1: column.items,
}) {}
