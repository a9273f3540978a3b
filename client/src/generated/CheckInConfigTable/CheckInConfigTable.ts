/*
 * Holds the sign-in rewards of `cfg_checkIn`, keyed by `id`. Since daily rewards and those for a
 * number of days share the table, callers select one sort by `dtype`.
 */
import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { CheckInConfigType } from './CheckInConfigType.ts';

export class CheckInConfigTable extends JsonMapConfigTable<CheckInConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_checkIn, 'id');
  }

  /** @outside */
  getDynamicRewardData(dtype: number): RowOf<CheckInConfigType>[] {
    return this.filter((row) => row.dtype === dtype);
  }
}

export const checkInConfigTable = new CheckInConfigTable();
