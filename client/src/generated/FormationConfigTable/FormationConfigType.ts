import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** Requirements for the next buildings of a kind, or for the next plots of land. */
export class FormationConfigType extends rowType({
  id: column.number,
  /** 1: buildings, 2: land. */
  type: column.number,
  buildingId: column.number,
  /** First and last number of the buildings or plots that the row applies to. */
  cntRange: column.range,
  needManorLv: column.number,
  needPeople: column.number,
  needPeopleUp: column.number,
  /** In seconds. */
  buildTime: column.number,
  exp: column.number,
  buildCash: column.items,
  /** Price of a plot if the player pays only with gold bars. */
  goldCash: column.items,
}) {}
