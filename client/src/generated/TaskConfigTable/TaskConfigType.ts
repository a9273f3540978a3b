import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class TaskConfigType extends rowType({
  taskId: column.number,
  /** 1 main, 2 branch, 3 daily, 4 weekly. */
  taskType: column.number,
  manorLevel: column.number,
  /** Shown 1 outside of the farm, 2 on it, 3 everywhere. */
  environment: column.number,
  sortGroup: column.number,
  name: column.text,
  /** For what is built the building, else an item. */
  icon: column.text,
  desc: column.text,
  npc: column.number,
  /** "npc*...", "role*..." joined by "_"; "-1" none. */
  dialogue: column.text,
  /** What counts, see `Deed` on the server. */
  targetType: column.number,
  checkVal: column.number,
  conditionVals: column.numbers,
  reward: column.items,
  activity: column.number,
  activityW: column.number,
  skipType: column.number,
  skip: column.number,
}) {}
