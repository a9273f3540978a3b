import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class ManorPassRewardConfigType extends rowType({
  id: column.number,
  /** Season, 1 to 3. */
  grounpId: column.number,
  lv: column.number,
  /** Points needed for the next level; -1 for the last level. */
  levelPoint: column.number,
  accumulatedPoints: column.number,
  nType: column.number,
  hType: column.number,
  nReward: column.items,
  hReward: column.items,
  /** Privilege that is granted instead of `hReward`; -1: none. */
  privilege: column.number,
}) {}
