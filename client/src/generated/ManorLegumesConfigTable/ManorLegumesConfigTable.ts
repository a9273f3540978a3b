import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { ManorLegumesConfigType } from './ManorLegumesConfigType.ts';

type Bonus = RowOf<ManorLegumesConfigType>;

/** Bonuses on the farm's income for titles and ranks in the card game. */
export class ManorLegumesConfigTable extends JsonMapConfigTable<ManorLegumesConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_manor_addtion, 'id');
  }

  getAdditionType(type: number): Bonus[] {
    return this.filter((row) => row.additionType === type);
  }

  /** @outside */
  getManorLegume(type: number, parameter: number): Bonus | undefined {
    return this.getAdditionType(type).find((row) => row.typeParameter === parameter);
  }
}

export const manorLegumesConfigTable = new ManorLegumesConfigTable();
