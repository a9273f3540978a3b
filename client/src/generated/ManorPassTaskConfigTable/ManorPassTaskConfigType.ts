import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class ManorPassTaskConfigType extends rowType({
  id: column.number,
  /** Season, 1 to 3. */
  grounpId: column.number,
  /** Unique within the season. */
  taskId: column.number,
  /** 1: farm, 2: card games. */
  taskType: column.number,
  /** The task that appears after this one is claimed; -1: none. */
  nextTask: column.number,
  manorLevel: column.number,
  name: column.text,
  desc: column.text,
  icon: column.number,
  /** The `Deed` to count. */
  targetType: column.number,
  checkVal: column.number,
  /** Counts only these items, buildings or games; empty: all. */
  conditionVals: column.numbers,
  passPoint: column.number,
  skipType: column.number,
  skip: column.number,
}) {}
