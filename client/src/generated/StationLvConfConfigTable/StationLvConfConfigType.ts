import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A level of the cargo station. */
export class StationLvConfConfigType extends rowType({
  Stationlevel: column.number,
  StationIcon: column.number,
  perch: column.text,
  coordinate: column.number,
  NeedItem: column.items,
  NeedManorLv: column.number,
  NeedTask: column.number,
  /** Highest number of orders per day; -1: no limit. */
  DayFinshorderUp: column.number,
}) {}
