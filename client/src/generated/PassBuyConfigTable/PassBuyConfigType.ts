import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class PassBuyConfigType extends rowType({
  id: column.number,
  /** Season. */
  grounpId: column.number,
  originalPrice: column.number,
  discountedPrice: column.number,
}) {}
