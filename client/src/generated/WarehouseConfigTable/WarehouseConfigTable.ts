import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { WarehouseConfigType } from './WarehouseConfigType.ts';

type Item = RowOf<WarehouseConfigType>;

export class WarehouseConfigTable extends JsonMapConfigTable<WarehouseConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_item, 'itemId');
  }

  getAllProps(): Item[] {
    return [...this.datas.values()];
  }

  getManorPropsByType(type: number): Item[] {
    return this.filter((row) => row.type === type);
  }

  /** @outside */
  getPackerPropsByType(vizType: number): Item[] {
    return this.filter((row) => row.vizType === vizType);
  }

  /** Tabs of the warehouse. @outside */
  getPropsTypeNums(): number[] {
    return [...new Set(this.getAllShowProps().map((row) => row.storageType))];
  }

  /** Items that the warehouse can store. */
  getAllShowProps(): Item[] {
    return this.filter((row) => row.storageType !== -1);
  }

  isManorItem(itemId: number): boolean {
    const isManor = this.get(itemId)?.isManor;
    return isManor === -1 || isManor === 1;
  }

  /** @outside */
  isPackerItem(itemId: number): boolean {
    return (this.get(itemId)?.Icon ?? '-1') !== '-1';
  }
}

export const warehouseConfigTable = new WarehouseConfigTable();
