import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { FeedFactoryConfigType } from './FeedFactoryConfigType.ts';

/** Products of the feed mill. The farm doesn't use this table but `ManorFactoryConfigTable`. */
export class FeedFactoryConfigTable extends JsonMapConfigTable<FeedFactoryConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_feedFactory, 'feedType');
  }

  /** Sorted by the level that unlocks them. */
  getFeedFactory(): RowOf<FeedFactoryConfigType>[] {
    return [...this.datas.values()].sort((a, b) => a.needLevel - b.needLevel);
  }
}

export const feedFactoryConfigTable = new FeedFactoryConfigTable();
