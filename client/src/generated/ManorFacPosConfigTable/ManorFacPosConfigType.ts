import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A production slot of a factory. */
export class ManorFacPosConfigType extends rowType({
  id: column.number,
  /** The `BuildingID` of the factory. */
  productId: column.number,
  positionId: column.number,
  /** Price of the slot. */
  currency: column.items,
}) {}
