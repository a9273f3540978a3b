import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A leaderboard of the farm. */
export class RankListConfigType extends rowType({
  type: column.number,
  name: column.text,
  /** Name in `RankListID`. */
  enum: column.text,
  ifReward: column.number,
  period: column.number,
  /** Lowest score that enters the leaderboard. */
  conditions: column.number,
}) {}
