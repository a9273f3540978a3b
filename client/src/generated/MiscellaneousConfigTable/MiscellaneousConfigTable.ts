import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { MiscellaneousConfigType } from './MiscellaneousConfigType.ts';

export class MiscellaneousConfigTable extends JsonMapConfigTable<MiscellaneousConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_miscellaneous, 'accelerationTime');
  }

  /** The only row. Its key is a value, so nobody asks by key. */
  getData(): RowOf<MiscellaneousConfigType> | undefined {
    return this.getAllInfos()[0];
  }

  /** Gold bars for not waiting so many seconds. */
  priceOfTime(seconds: number): number {
    const { accelerationTime = 5, acceleratedGold = [0, 1] } = this.getData() ?? {};
    return Math.max(0, Math.ceil(seconds / 60 / accelerationTime) * acceleratedGold[1]);
  }

  getAllInfos(): RowOf<MiscellaneousConfigType>[] {
    return [...this.datas.values()];
  }
}

export const miscellaneousConfigTable = new MiscellaneousConfigTable();
