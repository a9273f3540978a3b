import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** Columns that describe how a batch is produced, in factories and in the feed mill. */
export const batch = {
  productCost: column.items,
  /** Minutes per batch. */
  productionTime: column.number,
  harvest: column.items,
  needLevel: column.number,
  needtask: column.number,
  feedExp: column.number,
  manorExp: column.number,
  freeAcceleration: column.number,
};

/** A product of a factory. */
export class ManorFactoryConfigType extends rowType({
  id: column.number,
  /** The `BuildingID` of the factory. */
  productId: column.number,
  /** Id of the item that is produced. */
  productType: column.number,
  productName: column.text,
  ...batch,
}) {}
