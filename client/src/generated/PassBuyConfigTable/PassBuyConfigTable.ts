import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { PassBuyConfigType } from './PassBuyConfigType.ts';

/** Prices of the farm pass in yuan, by season. Not loaded at the start. */
export class PassBuyConfigTable extends JsonMapConfigTable<PassBuyConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_passBuy, 'id');
  }
}

export const passBuyConfigTable = new PassBuyConfigTable();
