import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** What the wheel of the lucky house may hold. */
export class LuckyHousePrizeConfigType extends rowType({
  prizeId: column.number,
  /** The item. */
  groupId: column.number,
  weight: column.number,
  prize: column.items,
}) {}
