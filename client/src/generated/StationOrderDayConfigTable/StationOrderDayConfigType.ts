import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A reward for so many orders in one day. */
export class StationOrderDayConfigType extends rowType({
  id: column.number,
  dailyOrders: column.number,
  reward: column.items,
}) {}
