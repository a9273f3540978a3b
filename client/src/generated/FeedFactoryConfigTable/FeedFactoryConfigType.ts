import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A feed of the mill. */
export class FeedFactoryConfigType extends rowType({
  /** The item that it makes. */
  feedType: column.number,
  feedName: column.text,
  productCost: column.items,
  /** Minutes for a batch. */
  productionTime: column.number,
  harvest: column.items,
  needLevel: column.number,
  needtask: column.number,
  feedExp: column.number,
  manorExp: column.number,
  freeAcceleration: column.number,
}) {}
