/*
 * Gives access to the features of `cfg_feature_open` by `featureId`, and tells where their buttons
 * go.
 */
import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { FeatureOpenConfigType } from './FeatureOpenConfigType.ts';

export class FeatureOpenConfigTable extends JsonMapConfigTable<FeatureOpenConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_feature_open, 'featureId');
  }

  /** Position of the feature's button; undefined if it has none. @outside */
  getFeaturePos(featureId: number): { region: number; row: number; column: number } | undefined {
    const feature = this.get(featureId);
    // An unknown feature, a hidden one and one without a region are treated alike. A `row` of -1
    // is passed on, so the caller has to place that button.
    if (!feature || feature.show === 0 || feature.region === -1) return undefined;
    return { region: feature.region, row: feature.row, column: feature.column };
  }
}

export const featureOpenConfigTable = new FeatureOpenConfigTable();
