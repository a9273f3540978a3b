import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { ManorFacPosConfigType } from './ManorFacPosConfigType.ts';

export class ManorFacPosConfigTable extends JsonMapConfigTable<ManorFacPosConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_ManorFacPos, 'id');
  }

  getProductPosFormFactory(factory: number): RowOf<ManorFacPosConfigType>[] {
    return this.filter((row) => row.productId === Number(factory));
  }
}

export const manorFacPosConfigTable = new ManorFacPosConfigTable();
