import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { StationLvConfConfigType } from './StationLvConfConfigType.ts';

export class StationLvConfConfigTable extends JsonMapConfigTable<StationLvConfConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_StationLvConf, 'Stationlevel');
  }
}

export const stationLvConfConfigTable = new StationLvConfConfigTable();
