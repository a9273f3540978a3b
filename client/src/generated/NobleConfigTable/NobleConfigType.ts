import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class NobleConfigType extends rowType({
  nobleLevel: column.number,
  /** Noble experience needed for the level. */
  nobleExp: column.number,
  nobleReward: column.items,
  /** Ids in `ManorPrivilegeConfigTable`: level × 1000 + kind of privilege. */
  privilege: column.numbers,
}) {}
