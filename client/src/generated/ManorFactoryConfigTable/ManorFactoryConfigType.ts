import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** What a batch takes and gives, in a factory and in the feed mill. */
export const batch = {
  productCost: column.items,
  /** Minutes for a batch. */
  productionTime: column.number,
  harvest: column.items,
  needLevel: column.number,
  needtask: column.number,
  feedExp: column.number,
  manorExp: column.number,
  freeAcceleration: column.number,
};

/** What a factory makes. */
export class ManorFactoryConfigType extends rowType({
  id: column.number,
  /** The factory's building. */
  productId: column.number,
  /** The item that it makes. */
  productType: column.number,
  productName: column.text,
  ...batch,
}) {}
