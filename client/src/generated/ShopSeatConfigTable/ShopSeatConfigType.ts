import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A shelf of the farm's market. */
export class ShopSeatConfigType extends rowType({
  seatId: column.number,
  seatPrice: column.items,
}) {}
