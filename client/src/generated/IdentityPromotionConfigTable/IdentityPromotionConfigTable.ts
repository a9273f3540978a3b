/*
 * Gives access to the titles of `cfg_identityPromotion` by `identityId`, and finds the highest id.
 */
import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { IdentityPromotionConfigType } from './IdentityPromotionConfigType.ts';

/** An older table of titles. The farm uses `ManorRoleTitleConfigTable`. */
export class IdentityPromotionConfigTable extends JsonMapConfigTable<IdentityPromotionConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_identityPromotion, 'identityId');
  }

  getMaxIdentityID(): number {
    // The 0 makes an empty table return 0, as `Math.max` without arguments would return -Infinity.
    return Math.max(0, ...this.datas.keys());
  }
}

export const identityPromotionConfigTable = new IdentityPromotionConfigTable();
