import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { ShopConfigType } from './ShopConfigType.ts';

export class ShopConfigTable extends JsonMapConfigTable<ShopConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_shop, 'shopId');
  }
}

export const shopConfigTable = new ShopConfigTable();
