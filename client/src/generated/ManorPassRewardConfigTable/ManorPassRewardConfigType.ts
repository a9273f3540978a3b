import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class ManorPassRewardConfigType extends rowType({
  id: column.number,
  /** The season, 1 to 3. */
  grounpId: column.number,
  lv: column.number,
  /** From this level to the next; -1 at the top. */
  levelPoint: column.number,
  accumulatedPoints: column.number,
  nType: column.number,
  hType: column.number,
  nReward: column.items,
  hReward: column.items,
  /** In place of `hReward`; -1 none. */
  privilege: column.number,
}) {}
