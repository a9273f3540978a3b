import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { MonthlyCardConfigType } from './MonthlyCardConfigType.ts';

export class MonthlyCardConfigTable extends JsonMapConfigTable<MonthlyCardConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_monthlyCard, 'cardType');
  }

  getAllData(): RowOf<MonthlyCardConfigType>[] {
    return [...this.datas.values()];
  }
}

export const monthlyCardConfigTable = new MonthlyCardConfigTable();
