import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A task for the farm's first seven days. */
export class SevenDayTaskConfigType extends rowType({
  taskId: column.number,
  day: column.number,
  /** 1: cards and account, 2: farm. */
  taskCategory: column.number,
  taskName: column.text,
  taskDec: column.text,
  taskIcon: column.number,
  /** The `Deed` to count. */
  taskType: column.number,
  checkVal: column.number,
  /** Points that the task gives. */
  integral: column.number,
  skipId: column.number,
  skipType: column.number,
  conditionVals: column.numbers,
  taskReward: column.items,
}) {}
