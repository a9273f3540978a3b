import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { NobleConfigType } from './NobleConfigType.ts';

export class NobleConfigTable extends JsonMapConfigTable<NobleConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_Noble, 'nobleLevel');
  }

  /** Sorted by level. */
  getAllData(): RowOf<NobleConfigType>[] {
    return [...this.datas.values()];
  }
}

export const nobleConfigTable = new NobleConfigTable();
