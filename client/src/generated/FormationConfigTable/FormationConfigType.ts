import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** What the next buildings of a kind, or the next plots of land, ask for. */
export class FormationConfigType extends rowType({
  id: column.number,
  /** 1 buildings, 2 land. */
  type: column.number,
  buildingId: column.number,
  /** The first to the last one that this row is about. */
  cntRange: column.range,
  needManorLv: column.number,
  needPeople: column.number,
  needPeopleUp: column.number,
  /** Seconds. */
  buildTime: column.number,
  exp: column.number,
  buildCash: column.items,
  /** The price of land in gold bars alone. */
  goldCash: column.items,
}) {}
