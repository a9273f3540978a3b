import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class FeatureOpenConfigType extends rowType({
  featureId: column.number,
  featureName: column.text,
  /** Name in `FeatureOpenID`. */
  enum: column.text,
  /** 1: shown on the farm. */
  show: column.number,
  icon: column.text,
  /** The part of the screen with its button. */
  region: column.number,
  /** -1: placed automatically. */
  row: column.number,
  column: column.number,
}) {}
