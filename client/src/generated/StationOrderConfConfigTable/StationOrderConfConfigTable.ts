import { R } from '../../../core/common/reference/R.ts';
import type { ItemPair } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { StationOrderConfConfigType } from './StationOrderConfConfigType.ts';

/** From these the server draws orders. The start doesn't load it: what is ordered comes with each order. */
export class StationOrderConfConfigTable extends JsonMapConfigTable<StationOrderConfConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_StationOrderConf, 'OrderId');
  }

  /** No goods come from here. @outside */
  getOrderNeedItems(): ItemPair[] {
    return [];
  }
  getOrderNeedRewards(): ItemPair[] {
    return [];
  }
}

export const stationOrderConfConfigTable = new StationOrderConfConfigTable();
