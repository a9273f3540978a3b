import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** What the farmer, the house or the animals may wear. Its id is also that of an item. */
export class AppearanceConfigType extends rowType({
  id: column.number,
  /** 1 the farmer, 2 a building. */
  type: column.number,
  /** 1 the farmer, 4 the house, 5 cows, 6 chickens, 7 sheep. */
  subType: column.number,
  /** Its place within the kind. */
  productionId: column.number,
  /** 1 for men, 2 for women, -1 for all. */
  gender: column.number,
  name: column.text,
  file: column.number,
  effectiveTime: column.number,
  /** 1 from the start, 2 bought, 3 earned, 4 given by an activity. */
  accesstype: column.number,
  /** Beauty that it adds to the farm. */
  aestheticValue: column.number,
  /** How to get it. */
  accessDec: column.text,
  skipType: column.number,
  /** The screen where it is to be had. */
  skip: column.number,
  /** The feature that gives it. */
  sysId: column.number,
  designatedTime: column.number,
  toward: column.number,
  consume: column.items,
}) {}
