import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A trough in an animal farm. */
export class AnimalBuyConfigType extends rowType({
  id: column.number,
  /** The farm's building. */
  animalType: column.number,
  animalName: column.text,
  /** Its number in the farm. */
  buyId: column.number,
  price: column.items,
  /** The item with the animal's picture. */
  buyIcon: column.number,
}) {}
