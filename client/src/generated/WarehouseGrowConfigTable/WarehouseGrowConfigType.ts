import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A level of the warehouse. */
export class WarehouseGrowConfigType extends rowType({
  Level: column.number,
  Icon: column.number,
  perch: column.text,
  coordinate: column.number,
  /** Farm level that the upgrade needs. */
  needLevel: column.number,
  needtask: column.number,
  capacity: column.number,
  time: column.number,
  addExp: column.number,
  /** Materials of the upgrade to this level. */
  growCost: column.items,
}) {}
