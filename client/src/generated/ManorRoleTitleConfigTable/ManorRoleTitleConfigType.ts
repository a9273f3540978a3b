import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class ManorRoleTitleConfigType extends rowType({
  titleLevel: column.number,
  titleName: column.text,
  /** Skins of a man and a woman. */
  roleIcon: column.texts,
  titleIcon: column.text,
  titleBg: column.text,
  // What the title asks for. 0 and less ask for nothing.
  manorLevel: column.number,
  manorPoPulation: column.number,
  reputation: column.number,
  beautiful: column.number,
  /** Of a man, and of a woman. */
  titleRewardM: column.items,
  titleRewardW: column.items,
  dailyRewards: column.items,
  /** Another one, for a video. */
  dailyAdverRewards: column.items,
  titlePrivilege: column.numbers,
}) {}
