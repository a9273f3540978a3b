/*
 * Looks up the gifts of `cfg_firstCharge` by day and picks the list for the player's sex.
 */
import { R } from '../../../core/common/reference/R.ts';
import type { ItemPair } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { FirstChargeConfigType } from './FirstChargeConfigType.ts';

export class FirstChargeConfigTable extends JsonMapConfigTable<FirstChargeConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_firstCharge, 'day');
  }

  /** `sex` is 0 for men. @outside */
  getSexReward(day: number, sex: number): readonly ItemPair[] | undefined {
    const row = this.get(day);
    // Any value other than 0 selects the women's reward. A day without a row gives undefined, not
    // an empty list.
    return sex === 0 ? row?.maleReward : row?.femaleReward;
  }
}

export const firstChargeConfigTable = new FirstChargeConfigTable();
