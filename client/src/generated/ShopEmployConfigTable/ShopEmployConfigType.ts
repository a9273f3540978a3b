import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** Wages of the merchant. */
export class ShopEmployConfigType extends rowType({
  employId: column.number,
  /** 1: for one search, 2: for some days. */
  employType: column.number,
  employNumber: column.number,
  employTime: column.number,
  employIcon: column.number,
  employPrice: column.items,
}) {}
