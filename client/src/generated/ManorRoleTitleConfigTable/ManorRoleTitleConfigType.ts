import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class ManorRoleTitleConfigType extends rowType({
  titleLevel: column.number,
  titleName: column.text,
  /** Outfits for men and for women. */
  roleIcon: column.texts,
  titleIcon: column.text,
  titleBg: column.text,
  // Requirements of the title; 0 or less: none.
  manorLevel: column.number,
  manorPoPulation: column.number,
  reputation: column.number,
  beautiful: column.number,
  /** For men, and for women. */
  titleRewardM: column.items,
  titleRewardW: column.items,
  dailyRewards: column.items,
  /** An additional reward for watching a video. */
  dailyAdverRewards: column.items,
  titlePrivilege: column.numbers,
}) {}
