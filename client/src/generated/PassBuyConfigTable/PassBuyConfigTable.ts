import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { PassBuyConfigType } from './PassBuyConfigType.ts';

/** What the pass of a season costs, in yuan. The start doesn't load it. */
export class PassBuyConfigTable extends JsonMapConfigTable<PassBuyConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_passBuy, 'id');
  }
}

export const passBuyConfigTable = new PassBuyConfigTable();
