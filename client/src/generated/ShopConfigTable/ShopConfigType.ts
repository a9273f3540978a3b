import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** An offer of the farm's market. */
export class ShopConfigType extends rowType({
  shopId: column.number,
  groupId: column.number,
  commodity: column.items,
  price: column.items,
}) {}
