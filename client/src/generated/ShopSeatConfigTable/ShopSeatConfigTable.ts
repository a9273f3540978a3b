import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { ShopSeatConfigType } from './ShopSeatConfigType.ts';

export class ShopSeatConfigTable extends JsonMapConfigTable<ShopSeatConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_shopSeat, 'seatId');
  }
}

export const shopSeatConfigTable = new ShopSeatConfigTable();
