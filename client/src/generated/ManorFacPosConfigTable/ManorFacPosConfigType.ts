import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A place in a factory where goods are made. */
export class ManorFacPosConfigType extends rowType({
  id: column.number,
  /** The factory. */
  productId: column.number,
  positionId: column.number,
  /** What it takes to open the place. */
  currency: column.items,
}) {}
