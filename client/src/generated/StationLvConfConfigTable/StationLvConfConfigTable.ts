import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { StationLvConfConfigType } from './StationLvConfConfigType.ts';

/** For callers from outside: no screen asks what a larger station takes. */
export class StationLvConfConfigTable extends JsonMapConfigTable<StationLvConfConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_StationLvConf, 'Stationlevel');
  }

  getCargoMaxLevel(): number {
    return Math.max(0, ...this.datas.keys());
  }

  getExpansionNeedItems(level: number): { id: number; needNum: number }[] {
    return (this.get(level)?.NeedItem ?? []).map(([id, needNum]) => ({ id, needNum }));
  }

  /** Of a day; 0 where no level has a limit. */
  getCargoMaxOrder(): number {
    return Math.max(0, ...[...this.datas.values()].map(({ DayFinshorderUp }) => DayFinshorderUp));
  }
}

export const stationLvConfConfigTable = new StationLvConfConfigTable();
