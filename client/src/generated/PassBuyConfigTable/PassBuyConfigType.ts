import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class PassBuyConfigType extends rowType({
  id: column.number,
  /** The season. */
  grounpId: column.number,
  originalPrice: column.number,
  discountedPrice: column.number,
}) {}
