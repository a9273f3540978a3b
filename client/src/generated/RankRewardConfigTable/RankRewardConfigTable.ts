import { R } from '../../../core/common/reference/R.ts';
import type { ItemPair, RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { RankRewardConfigType } from './RankRewardConfigType.ts';

type Reward = RowOf<RankRewardConfigType>;

export class RankRewardConfigTable extends JsonMapConfigTable<RankRewardConfigType> {
  private boards = new Map<number, Map<number, Reward[]>>();

  constructor() {
    super(R['gameJson-assets'].configs.cfg_rankReward, 'id');
  }

  override appendConfig(rows: readonly Reward[]): void {
    super.appendConfig(rows);
    this.boards = new Map();
    for (const row of this.datas.values()) {
      const weeks = this.boards.get(row.type) ?? new Map<number, Reward[]>();
      this.boards.set(row.type, weeks.set(row.week, [...(weeks.get(row.week) ?? []), row]));
    }
  }

  /** Rewards of a leaderboard, by set. */
  getDataByType(type: number): ReadonlyMap<number, readonly Reward[]> | undefined {
    return this.boards.get(type);
  }

  /** If the leaderboard doesn't have this set, the last one is returned. */
  getWeekByType(type: number, week: number): readonly Reward[] | undefined {
    const weeks = this.boards.get(type);
    return weeks?.get(week) ?? [...(weeks?.values() ?? [])].at(-1);
  }

  /** Rewards for a rank, or for a range of ranks with the same reward. */
  getRewardByRange(
    type: number,
    week: number,
    rank: number | readonly [number, number],
  ): readonly ItemPair[] | undefined {
    const [first, last] = typeof rank === 'number' ? [rank, rank] : rank;
    return this.getWeekByType(type, week)?.find(({ range }) => first >= range[0] && last <= range[1])?.reward;
  }
}

export const rankRewardConfigTable = new RankRewardConfigTable();
