import { column, rowType } from '../../../framework/config/ConfigType.ts';
import { batch } from '../ManorFactoryConfigTable/ManorFactoryConfigType.ts';

/** A product of the feed mill. */
export class FeedFactoryConfigType extends rowType({
  /** Id of the item that is produced. */
  feedType: column.number,
  feedName: column.text,
  ...batch,
}) {}
