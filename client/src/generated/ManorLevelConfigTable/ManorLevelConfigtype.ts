import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class ManorLevelConfigType extends rowType({
  level: column.number,
  /** Experience needed for the next level. */
  needExp: column.number,
  /** Total experience at the end of this level. */
  totalExp: column.number,
  levelReward: column.items,
  unlockBuilding: column.numbers,
  unlockitem: column.numbers,
  /** Income of the farm in beans per minute, without bonuses. */
  minprofit: column.number,
  /** Income stops after this many hours if it isn't collected. A speed-up grants the income of the same time. */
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
