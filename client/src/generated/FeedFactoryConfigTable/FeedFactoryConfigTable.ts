import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { FeedFactoryConfigType } from './FeedFactoryConfigType.ts';

/** The feeds by themselves. The farm reads them from the products of all factories. */
export class FeedFactoryConfigTable extends JsonMapConfigTable<FeedFactoryConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_feedFactory, 'feedType');
  }

  /** The earliest unlocked first. */
  getFeedFactory(): RowOf<FeedFactoryConfigType>[] {
    return [...this.datas.values()].sort((a, b) => a.needLevel - b.needLevel);
  }
}

export const feedFactoryConfigTable = new FeedFactoryConfigTable();
