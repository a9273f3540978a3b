import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class LuckyHouseBasicConfigType extends rowType({
  /** Price of one draw. */
  cost: column.items,
  /** Minutes until the wheel gets new prizes. */
  refreshCD: column.number,
  freeTimes: column.number,
}) {}
