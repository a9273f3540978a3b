import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** One achievement of a series. */
export class AchievementConfigType extends rowType({
  id: column.number,
  /** The next achievement of the series. */
  nextTask: column.number,
  /** 1: cards and account, 2: farm. */
  taskCategory: column.number,
  openLevel: column.number,
  /** Name of the series. */
  taskName: column.text,
  taskDec: column.text,
  /** Stars for the achievement, 1 to 5. */
  taskStar: column.number,
  taskIcon: column.number,
  /** The `Deed` to count. */
  taskType: column.number,
  checkVal: column.number,
  conditionVals: column.numbers,
  taskReward: column.items,
  /** From 100001 on, the id of a jump; below, the id of a task that has the same jump. */
  skipId: column.number,
}) {}
