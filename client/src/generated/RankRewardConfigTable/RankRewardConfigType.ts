import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** Reward for a range of ranks on a leaderboard. */
export class RankRewardConfigType extends rowType({
  id: column.number,
  /** The `RankListID`. */
  type: column.number,
  /** Number of the set of rewards. */
  week: column.number,
  range: column.range,
  reward: column.items,
}) {}
