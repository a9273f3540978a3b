import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { ShopEmployConfigType } from './ShopEmployConfigType.ts';

export class ShopEmployConfigTable extends JsonMapConfigTable<ShopEmployConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_shopEmploy, 'employId');
  }

  getEmployByGroup(type: number): RowOf<ShopEmployConfigType>[] {
    return this.filter((row) => row.employType === type);
  }
}

export const shopEmployConfigTable = new ShopEmployConfigTable();
