import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** One step of a chain of achievements. */
export class AchievementConfigType extends rowType({
  id: column.number,
  /** The next step of the chain. */
  nextTask: column.number,
  /** 1 cards and account, 2 farm. */
  taskCategory: column.number,
  openLevel: column.number,
  /** Of the chain. */
  taskName: column.text,
  taskDec: column.text,
  /** What the step is worth, 1 to 5. */
  taskStar: column.number,
  taskIcon: column.number,
  /** What counts, see `Deed` on the server. */
  taskType: column.number,
  checkVal: column.number,
  conditionVals: column.numbers,
  taskReward: column.items,
  /** From 100001 on a way of its own, else the task whose way it takes. */
  skipId: column.number,
}) {}
