import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { MiscellaneousConfigType } from './MiscellaneousConfigType.ts';

export class MiscellaneousConfigTable extends JsonMapConfigTable<MiscellaneousConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_miscellaneous, 'accelerationTime');
  }

  /** The only row. Its key is a setting, so it can't be looked up. */
  getData(): RowOf<MiscellaneousConfigType> | undefined {
    return this.getAllInfos()[0];
  }

  /** Price in gold bars for skipping this time. */
  priceOfTime(seconds: number): number {
    const { accelerationTime = 5, acceleratedGold = [0, 1] } = this.getData() ?? {};
    return Math.max(0, Math.ceil(seconds / 60 / accelerationTime) * acceleratedGold[1]);
  }

  getAllInfos(): RowOf<MiscellaneousConfigType>[] {
    return [...this.datas.values()];
  }
}

export const miscellaneousConfigTable = new MiscellaneousConfigTable();
