import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { AchievementConfigType } from './AchievementConfigType.ts';

type Row = RowOf<AchievementConfigType>;

export class AchievementConfigTable extends JsonMapConfigTable<AchievementConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_achievement, 'id');
  }

  getTaskData(id: number): Row | null {
    return this.get(id) ?? null;
  }
  /** @outside */
  getAchievementData(): IterableIterator<Row> {
    return this.datas.values();
  }
  getAchievementArrData(): Row[] {
    return [...this.datas.values()];
  }
}

export const achievementConfigTable = new AchievementConfigTable();
