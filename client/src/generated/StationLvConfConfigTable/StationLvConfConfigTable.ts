import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { StationLvConfConfigType } from './StationLvConfConfigType.ts';

/** Levels of the cargo station. No screen uses this table. @outside */
export class StationLvConfConfigTable extends JsonMapConfigTable<StationLvConfConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_StationLvConf, 'Stationlevel');
  }

  /** @outside */
  getCargoMaxLevel(): number {
    return Math.max(0, ...this.datas.keys());
  }

  /** @outside */
  getExpansionNeedItems(level: number): { id: number; needNum: number }[] {
    return (this.get(level)?.NeedItem ?? []).map(([id, needNum]) => ({ id, needNum }));
  }

  /** Highest number of orders per day; 0: no limit. @outside */
  getCargoMaxOrder(): number {
    return Math.max(0, ...[...this.datas.values()].map(({ DayFinshorderUp }) => DayFinshorderUp));
  }
}

export const stationLvConfConfigTable = new StationLvConfConfigTable();
