import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class LevelGiftConfigType extends rowType({
  manorLevel: column.number,
  reward_man: column.items,
  reward_girl: column.items,
}) {}
