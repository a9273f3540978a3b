import { R } from '../../../core/common/reference/R.ts';
import type { ItemPair, RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { AchievementStageConfigType } from './AchievementStageConfigType.ts';

type Row = RowOf<AchievementStageConfigType>;

export interface StageReward {
  proId: number;
  count: number;
}

export class AchievementStageConfigTable extends JsonMapConfigTable<AchievementStageConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_achievementStage, 'id');
  }

  getMaxId(): number {
    return Math.max(0, ...this.datas.keys());
  }

  getMaxTargetStar(): number {
    return Math.max(0, ...this.getAchievementArrData().map(({ star }) => star));
  }

  /** Stars that a stage needs. Past the last stage, those of the last. */
  getStar(id: number): number | null {
    return this.get(Math.min(id, this.getMaxId()))?.star ?? null;
  }

  getTargetRewards(star: number): StageReward[] {
    return this._changeDataFormat(this.filter((row) => row.star === star).at(-1)?.starReward ?? []);
  }

  /** The first stage that needs more stars than this. @outside */
  getCurTargetRewards(star: number): { targetStar: number; rewads: StageReward[] } {
    const next = this.getAchievementArrData().find((row) => row.star > star);
    return { targetStar: next?.star ?? 0, rewads: this._changeDataFormat(next?.starReward ?? []) };
  }

  getAchievementArrData(): Row[] {
    return [...this.datas.values()];
  }

  _changeDataFormat(pairs: readonly ItemPair[]): StageReward[] {
    return pairs.map(([proId, count]) => ({ proId: Number(proId), count: Number(count) }));
  }
}

export const achievementStageConfigTable = new AchievementStageConfigTable();
