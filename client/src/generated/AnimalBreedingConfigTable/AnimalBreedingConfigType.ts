import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class AnimalBreedingConfigType extends rowType({
  /** The `BuildingID` of the animal farm. */
  animalType: column.number,
  animalName: column.text,
  feedCost: column.items,
  /** In minutes. */
  feedtime: column.number,
  harvest: column.items,
  animalExp: column.number,
  manorExp: column.number,
  freeAcceleration: column.number,
}) {}
