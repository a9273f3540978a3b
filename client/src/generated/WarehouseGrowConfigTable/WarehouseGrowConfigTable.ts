import { R } from '../../../core/common/reference/R.ts';
import type { ItemPair, RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { WarehouseGrowConfigType } from './WarehouseGrowConfigType.ts';

export class WarehouseGrowConfigTable extends JsonMapConfigTable<WarehouseGrowConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_warehouseGrow, 'Level');
  }

  getPropsByType(level: number): readonly ItemPair[] {
    return this.get(level)?.growCost ?? [];
  }

  getManorLvByType(level: number): number {
    return this.get(level)?.needLevel ?? 0;
  }

  /** @outside */
  getGrowInfoByLv(level: number): RowOf<WarehouseGrowConfigType> | undefined {
    return this.get(level);
  }

  getAllGrowInfo(): RowOf<WarehouseGrowConfigType>[] {
    return [...this.datas.values()];
  }
}

export const warehouseGrowConfigTable = new WarehouseGrowConfigTable();
