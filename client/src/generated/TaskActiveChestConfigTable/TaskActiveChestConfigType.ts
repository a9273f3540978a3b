import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class TaskActiveChestConfigType extends rowType({
  taskId: column.number,
  /** 5: daily, 6: weekly. */
  taskType: column.number,
  group: column.number,
  /** Activity points needed to open it. */
  checkVal: column.number,
  chestIcon: column.number,
  reward: column.items,
}) {}
