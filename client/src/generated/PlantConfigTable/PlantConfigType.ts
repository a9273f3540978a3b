import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class PlantConfigType extends rowType({
  plantType: column.number,
  plantName: column.text,
  /** Price of the seed. */
  buy: column.items,
  /** In minutes. */
  productionTime: column.number,
  harvest: column.items,
  needLevel: column.number,
  needtask: column.number,
  plantExp: column.number,
  manorExp: column.number,
  freeAcceleration: column.number,
}) {}
