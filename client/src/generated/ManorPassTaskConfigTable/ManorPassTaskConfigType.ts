import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class ManorPassTaskConfigType extends rowType({
  id: column.number,
  /** The season, 1 to 3. */
  grounpId: column.number,
  /** Inside its season. */
  taskId: column.number,
  /** 1 the farm's, 2 card games. */
  taskType: column.number,
  /** Shows once this one is claimed; -1 none. */
  nextTask: column.number,
  manorLevel: column.number,
  name: column.text,
  desc: column.text,
  icon: column.number,
  /** What counts, see `Deed` on the server. */
  targetType: column.number,
  checkVal: column.number,
  /** Any of these things; none for all. */
  conditionVals: column.numbers,
  passPoint: column.number,
  skipType: column.number,
  skip: column.number,
}) {}
