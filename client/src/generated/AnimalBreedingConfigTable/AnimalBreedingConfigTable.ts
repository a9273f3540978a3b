/*
 * Gives access to the rows of `cfg_animalBreeding` by `animalType`, so each animal farm has one
 * row; importers share the instance created here.
 */
import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { AnimalBreedingConfigType } from './AnimalBreedingConfigType.ts';

export class AnimalBreedingConfigTable extends JsonMapConfigTable<AnimalBreedingConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_animalBreeding, 'animalType');
  }
}

export const animalBreedingConfigTable = new AnimalBreedingConfigTable();
