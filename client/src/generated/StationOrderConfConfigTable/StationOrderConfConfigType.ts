import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A possible order at the cargo station. */
export class StationOrderConfConfigType extends rowType({
  OrderId: column.number,
  /** Farm level that the order is made for. */
  OrderQulity: column.number,
  /** Probability among the orders of its level. */
  Weight: column.number,
  useTime: column.number,
  OrderItem: column.items,
  OrderReward: column.items,
}) {}
