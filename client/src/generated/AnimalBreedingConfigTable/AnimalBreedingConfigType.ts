import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class AnimalBreedingConfigType extends rowType({
  /** The farm's building. */
  animalType: column.number,
  animalName: column.text,
  feedCost: column.items,
  /** Minutes. */
  feedtime: column.number,
  harvest: column.items,
  animalExp: column.number,
  manorExp: column.number,
  freeAcceleration: column.number,
}) {}
