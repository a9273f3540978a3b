import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** What a customer of the cargo station may order. */
export class StationOrderConfConfigType extends rowType({
  OrderId: column.number,
  /** The farm's level for which it is made. */
  OrderQulity: column.number,
  /** How often it comes, among those of its level. */
  Weight: column.number,
  useTime: column.number,
  OrderItem: column.items,
  OrderReward: column.items,
}) {}
