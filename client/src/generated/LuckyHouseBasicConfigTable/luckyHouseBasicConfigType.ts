import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class LuckyHouseBasicConfigType extends rowType({
  /** Of one draw. */
  cost: column.items,
  /** Minutes until the wheel holds other prizes. */
  refreshCD: column.number,
  freeTimes: column.number,
}) {}
