import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** Rewards for the total number of stars from achievements. */
export class AchievementStageConfigType extends rowType({
  id: column.number,
  star: column.number,
  starReward: column.items,
  isRadio: column.number,
}) {}
