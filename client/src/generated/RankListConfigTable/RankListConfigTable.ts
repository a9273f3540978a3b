import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { RankListConfigType } from './RankListConfigType.ts';

export class RankListConfigTable extends JsonMapConfigTable<RankListConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_rankList, 'type');
  }

  getDataByType(type: number): RowOf<RankListConfigType> | undefined {
    return this.get(type);
  }
}

export const rankListConfigTable = new RankListConfigTable();
