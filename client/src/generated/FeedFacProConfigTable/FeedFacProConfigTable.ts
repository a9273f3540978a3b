import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { FeedFacProConfigType } from './FeedFacProConfigType.ts';

/** The places of the feed mill by themselves. The farm reads them from those of all factories. */
export class FeedFacProConfigTable extends JsonMapConfigTable<FeedFacProConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_feedFacPro, 'id');
  }

  getAllProps(): RowOf<FeedFacProConfigType>[] {
    return [...this.datas.values()];
  }
}

export const feedFacProConfigTable = new FeedFacProConfigTable();
