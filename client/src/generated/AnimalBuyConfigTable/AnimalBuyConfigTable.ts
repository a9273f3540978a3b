/*
 * Looks up troughs in `cfg_animalBuy`. Rows are keyed by `id`, so a search by farm filters the
 * table, and a search by trough number goes through that result.
 */
import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { AnimalBuyConfigType } from './AnimalBuyConfigType.ts';

export class AnimalBuyConfigTable extends JsonMapConfigTable<AnimalBuyConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_animalBuy, 'id');
  }

  /** The troughs of one kind of animal farm. */
  getAnimInfoByType(farm: number): RowOf<AnimalBuyConfigType>[] {
    return this.filter(({ animalType }) => animalType === farm);
  }

  getBuyInfoByTypeAndBuyId(farm: number, trough: number): RowOf<AnimalBuyConfigType> | null {
    // `buyId` is unique only within a farm, hence the filter by farm first. No match gives null,
    // not undefined.
    return this.getAnimInfoByType(farm).find(({ buyId }) => buyId === trough) ?? null;
  }
}

export const animalBuyConfigTable = new AnimalBuyConfigTable();
