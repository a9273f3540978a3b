import { R } from '../../../core/common/reference/R.ts';
import type { ItemPair, RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { LuckyHouseBasicConfigType } from './luckyHouseBasicConfigType.ts';

export class luckyHouseBasicConfigTable extends JsonMapConfigTable<LuckyHouseBasicConfigType, readonly ItemPair[]> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_luckyHouseBasic, 'cost');
  }

  /** The only row. Its key is a list, so it can't be looked up. */
  getData(): RowOf<LuckyHouseBasicConfigType> | undefined {
    return this.datas.values().next().value;
  }
}

export const LuckyHouseBasicConfigTable = new luckyHouseBasicConfigTable();
