import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class FeatureOpenConfigType extends rowType({
  featureId: column.number,
  featureName: column.text,
  /** Its name in `FeatureOpenID`. */
  enum: column.text,
  /** 1 shown on the farm screen. */
  show: column.number,
  icon: column.text,
  /** The area of its button. */
  region: column.number,
  /** -1: the area places the button by itself. */
  row: column.number,
  column: column.number,
}) {}
