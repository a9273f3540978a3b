import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A trough in an animal farm. */
export class AnimalBuyConfigType extends rowType({
  id: column.number,
  /** The `BuildingID` of the animal farm. */
  animalType: column.number,
  animalName: column.text,
  /** Number of the trough in its animal farm. */
  buyId: column.number,
  price: column.items,
  /** Id of the item with the animal's picture. */
  buyIcon: column.number,
}) {}
