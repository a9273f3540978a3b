import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { FeedFacProConfigType } from './FeedFacProConfigType.ts';

/** Production slots of the feed mill. The farm doesn't use this table but `ManorFacPosConfigTable`. */
export class FeedFacProConfigTable extends JsonMapConfigTable<FeedFacProConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_feedFacPro, 'id');
  }

  getAllProps(): RowOf<FeedFacProConfigType>[] {
    return [...this.datas.values()];
  }
}

export const feedFacProConfigTable = new FeedFacProConfigTable();
