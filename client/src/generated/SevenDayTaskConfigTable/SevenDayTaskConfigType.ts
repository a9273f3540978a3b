import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A task of the farm's first seven days. */
export class SevenDayTaskConfigType extends rowType({
  taskId: column.number,
  day: column.number,
  /** 1 cards and account, 2 farm. */
  taskCategory: column.number,
  taskName: column.text,
  taskDec: column.text,
  taskIcon: column.number,
  /** What counts, see `Deed` on the server. */
  taskType: column.number,
  checkVal: column.number,
  /** Points that it gives. */
  integral: column.number,
  skipId: column.number,
  skipType: column.number,
  conditionVals: column.numbers,
  taskReward: column.items,
}) {}
