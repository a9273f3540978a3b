/*
 * Declares the columns of a title: its name and icon, the farm figures linked to it, its rewards
 * and its privileges.
 */
import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class IdentityPromotionConfigType extends rowType({
  identityId: column.number,
  identityName: column.text,
  identityIcon: column.text,
  manorLevel: column.number,
  manorPoPulation: column.number,
  reputation: column.number,
  beautiful: column.number,
  identityRewardM: column.items,
  identityRewardW: column.items,
  dailyRewards: column.items,
  dailyAdverRewards: column.items,
  identityPrivilege: column.numbers,
}) {}
