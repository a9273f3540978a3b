import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { ShopSeatConfigType } from './ShopSeatConfigType.ts';

export const shopSeatConfigTable = new JsonMapConfigTable<ShopSeatConfigType>(
  R['gameJson-assets'].configs.cfg_shopSeat,
  'seatId',
);
