import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { StationLvConfConfigType } from './StationLvConfConfigType.ts';

/** No screen asks what a larger station takes. @outside */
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

  /** Of a day; 0 where no level has a limit. @outside */
  getCargoMaxOrder(): number {
    return Math.max(0, ...[...this.datas.values()].map(({ DayFinshorderUp }) => DayFinshorderUp));
  }
}

export const stationLvConfConfigTable = new StationLvConfConfigTable();
