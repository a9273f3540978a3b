import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** Possible prizes on the wheel of the lucky house. */
export class LuckyHousePrizeConfigType extends rowType({
  prizeId: column.number,
  /** Id of the item. */
  groupId: column.number,
  weight: column.number,
  prize: column.items,
}) {}
