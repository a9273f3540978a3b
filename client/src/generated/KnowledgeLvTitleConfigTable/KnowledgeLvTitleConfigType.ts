import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class KnowledgeLvTitleConfigType extends rowType({
  id: column.number,
  subId: column.number,
  level: column.number,
  name: column.text,
  /** Experience, from the very first, at which this level ends. */
  needExp: column.number,
  /** 1 planting, 2 feeding, 3 making feed. */
  effectType: column.number,
  /** What it changes the time by, in hundredths of a percent. */
  effectNum: column.number,
  /** With "{0}" for the rate. */
  effectDec: column.text,
  title: column.number,
  titleName: column.text,
  titleIcon: column.number,
  /** Once, when the title rises. */
  titleReward: column.items,
}) {}
