import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class MonthlyCardConfigType extends rowType({
  /** 0: week, 1: month, 2: quarter. */
  cardType: column.number,
  /** In days. */
  effectiveTime: column.number,
  /** In yuan. */
  sellingPrice: column.number,
  purchaseReward: column.items,
  dailyReward: column.items,
  privilege: column.numbers,
}) {}
