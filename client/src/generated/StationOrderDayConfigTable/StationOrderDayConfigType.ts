import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** Reward for the number of orders delivered in a day. */
export class StationOrderDayConfigType extends rowType({
  id: column.number,
  dailyOrders: column.number,
  reward: column.items,
}) {}
