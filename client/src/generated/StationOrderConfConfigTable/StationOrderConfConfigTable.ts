import { R } from '../../../core/common/reference/R.ts';
import type { ItemPair } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { StationOrderConfConfigType } from './StationOrderConfConfigType.ts';

/** Orders that the server can choose from. Not loaded at the start, since each order arrives with its contents. */
export class StationOrderConfConfigTable extends JsonMapConfigTable<StationOrderConfConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_StationOrderConf, 'OrderId');
  }

  /** Always empty. @outside */
  getOrderNeedItems(): ItemPair[] {
    return [];
  }
  getOrderNeedRewards(): ItemPair[] {
    return [];
  }
}

export const stationOrderConfConfigTable = new StationOrderConfConfigTable();
