import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class MonthlyCardConfigType extends rowType({
  /** 0 week, 1 month, 2 quarter. */
  cardType: column.number,
  /** Days. */
  effectiveTime: column.number,
  /** Yuan. */
  sellingPrice: column.number,
  purchaseReward: column.items,
  dailyReward: column.items,
  privilege: column.numbers,
}) {}
