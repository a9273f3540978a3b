import { column, rowType } from '../../../framework/config/ConfigType.ts';
import { batch } from '../ManorFactoryConfigTable/ManorFactoryConfigType.ts';

/** A feed of the mill. */
export class FeedFactoryConfigType extends rowType({
  /** The item that it makes. */
  feedType: column.number,
  feedName: column.text,
  ...batch,
}) {}
