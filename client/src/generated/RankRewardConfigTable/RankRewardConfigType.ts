import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** What some places of a leaderboard earn. */
export class RankRewardConfigType extends rowType({
  id: column.number,
  /** The board. */
  type: column.number,
  /** The set of rewards. */
  week: column.number,
  range: column.range,
  reward: column.items,
}) {}
