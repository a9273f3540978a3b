import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { ShopConfigType } from './ShopConfigType.ts';

export const shopConfigTable = new JsonMapConfigTable<ShopConfigType>(R['gameJson-assets'].configs.cfg_shop, 'shopId');
