import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A leaderboard of the farm. */
export class RankListConfigType extends rowType({
  type: column.number,
  name: column.text,
  /** Its name in `RankListID`. */
  enum: column.text,
  ifReward: column.number,
  period: column.number,
  /** What a player needs to enter, in the board's own measure. */
  conditions: column.number,
}) {}
