import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** What the stars of all achievements together bring. */
export class AchievementStageConfigType extends rowType({
  id: column.number,
  star: column.number,
  starReward: column.items,
  isRadio: column.number,
}) {}
