import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** Outfits for the farmer and skins for the house and the animals. The id is also that of an item. */
export class AppearanceConfigType extends rowType({
  id: column.number,
  /** 1: farmer, 2: building. */
  type: column.number,
  /** 1: farmer, 4: house, 5: cows, 6: chickens, 7: sheep. */
  subType: column.number,
  /** Number within its kind. */
  productionId: column.number,
  /** 1: men, 2: women, -1: both. */
  gender: column.number,
  name: column.text,
  file: column.number,
  effectiveTime: column.number,
  /** 1: owned from the start, 2: bought, 3: earned, 4: from an activity. */
  accesstype: column.number,
  /** How much it raises the farm's beauty. */
  aestheticValue: column.number,
  /** Tells the player how to get it. */
  accessDec: column.text,
  skipType: column.number,
  /** The screen where the player can get it. */
  skip: column.number,
  /** The feature where the player can get it. */
  sysId: column.number,
  designatedTime: column.number,
  toward: column.number,
  consume: column.items,
}) {}
