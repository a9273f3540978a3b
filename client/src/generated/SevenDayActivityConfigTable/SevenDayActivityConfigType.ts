import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A chest for points in the farm's first seven days. */
export class SevenDayActivityConfigType extends rowType({
  taskId: column.number,
  /** Points needed to open it. */
  integral: column.number,
  chestIcon: column.number,
  Reward: column.items,
  Reward1: column.items,
}) {}
