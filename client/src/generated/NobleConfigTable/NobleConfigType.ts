import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class NobleConfigType extends rowType({
  nobleLevel: column.number,
  /** Noble experience that the level needs. */
  nobleExp: column.number,
  nobleReward: column.items,
  /** Rows of the farm's privileges: 1000 times the level plus the kind of privilege. */
  privilege: column.numbers,
}) {}
