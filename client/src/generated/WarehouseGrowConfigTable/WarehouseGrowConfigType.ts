import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A level of the warehouse. */
export class WarehouseGrowConfigType extends rowType({
  Level: column.number,
  Icon: column.number,
  perch: column.text,
  coordinate: column.number,
  /** Farm level needed for the upgrade. */
  needLevel: column.number,
  needtask: column.number,
  capacity: column.number,
  time: column.number,
  addExp: column.number,
  /** Materials needed for the upgrade to this level. */
  growCost: column.items,
}) {}
