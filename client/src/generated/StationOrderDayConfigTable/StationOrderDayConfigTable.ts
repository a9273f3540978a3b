import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { StationOrderDayConfigType } from './StationOrderDayConfigType.ts';

export class StationOrderDayConfigTable extends JsonMapConfigTable<StationOrderDayConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_StationOrderDay, 'id');
  }

  getDataList(): RowOf<StationOrderDayConfigType>[] {
    return [...this.datas.values()];
  }

  getMaxDailyOrders(): number {
    return Math.max(0, ...this.getDataList().map(({ dailyOrders }) => dailyOrders));
  }
}

export const stationOrderDayConfigTable = new StationOrderDayConfigTable();
