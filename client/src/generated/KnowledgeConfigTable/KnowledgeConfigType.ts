import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class KnowledgeConfigType extends rowType({
  id: column.number,
  /** 1: crops, 2: animals, 3: feed. */
  type: column.number,
  name: column.text,
  subId: column.number,
  subName: column.text,
  /** Tells how to improve it, and what it speeds up. */
  desc: column.text,
}) {}
