import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** What the merchant takes. */
export class ShopEmployConfigType extends rowType({
  employId: column.number,
  /** 1 one search, 2 some days. */
  employType: column.number,
  employNumber: column.number,
  employTime: column.number,
  employIcon: column.number,
  employPrice: column.items,
}) {}
