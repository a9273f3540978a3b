import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class KnowledgeLvTitleConfigType extends rowType({
  id: column.number,
  subId: column.number,
  level: column.number,
  name: column.text,
  /** Total experience at the end of this level. */
  needExp: column.number,
  /** 1: crops, 2: animals, 3: feed. */
  effectType: column.number,
  /** Change of the production time, in hundredths of a percent. */
  effectNum: column.number,
  /** "{0}" stands for the rate. */
  effectDec: column.text,
  title: column.number,
  titleName: column.text,
  titleIcon: column.number,
  /** Granted once, with the new title. */
  titleReward: column.items,
}) {}
