import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class TaskConfigType extends rowType({
  taskId: column.number,
  /** 1: main, 2: side, 3: daily, 4: weekly. */
  taskType: column.number,
  manorLevel: column.number,
  /** Where the task is shown: 1: outside the farm, 2: on the farm, 3: everywhere. */
  environment: column.number,
  sortGroup: column.number,
  name: column.text,
  /** Id of the building if the task is to build one, otherwise of an item. */
  icon: column.text,
  desc: column.text,
  npc: column.number,
  /** Lines of a dialogue, such as "npc*…" and "role*…", joined by "_"; "-1": none. */
  dialogue: column.text,
  /** The `Deed` to count. */
  targetType: column.number,
  checkVal: column.number,
  conditionVals: column.numbers,
  reward: column.items,
  activity: column.number,
  activityW: column.number,
  skipType: column.number,
  skip: column.number,
}) {}
