import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { ManorFactoryConfigType } from './ManorFactoryConfigType.ts';

export class ManorFactoryConfigTable extends JsonMapConfigTable<ManorFactoryConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_ManorFactory, 'id');
  }

  /** Products of one factory, sorted by the level that unlocks them. */
  getProductFormFactory(building: number): RowOf<ManorFactoryConfigType>[] {
    return this.filter((row) => row.productId === building).sort((a, b) => a.needLevel - b.needLevel);
  }

  getProductFormId(itemId: number): RowOf<ManorFactoryConfigType> | null {
    return this.filter((row) => row.productType === itemId)[0] ?? null;
  }
}

export const manorFactoryConfigTable = new ManorFactoryConfigTable();
