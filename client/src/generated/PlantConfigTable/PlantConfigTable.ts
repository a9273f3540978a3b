import { R } from '../../../core/common/reference/R.ts';
import type { ItemPair, RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { PlantConfigType } from './PlantConfigType.ts';

export class PlantConfigTable extends JsonMapConfigTable<PlantConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_plant, 'plantType');
  }

  getHarvestByType(plantType: number): readonly ItemPair[] {
    return this.get(plantType)?.harvest ?? [];
  }

  getAllSeedInfo(): RowOf<PlantConfigType>[] {
    return [...this.datas.values()];
  }
}

export const plantConfigTable = new PlantConfigTable();
