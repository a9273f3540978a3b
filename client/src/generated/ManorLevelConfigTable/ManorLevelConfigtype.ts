import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class ManorLevelConfigType extends rowType({
  level: column.number,
  /** Experience from this level to the next. */
  needExp: column.number,
  /** Experience from level 1 to the end of this level. */
  totalExp: column.number,
  levelReward: column.items,
  unlockBuilding: column.numbers,
  unlockitem: column.numbers,
  /** What the level adds to the earnings. */
  minprofit: column.number,
  /** Hours of earnings that a speed-up brings. */
  upTime: column.number,
  friendLimit: column.number,
  giveTimes: column.number,
  friendGift: column.items,
  friendAcquire: column.items,
  isRadio: column.number,
  accelerateCost: column.items,
  costAddTime: column.number,
  markUpTime: column.number,
  markUp: column.number,
}) {}
