import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A prop that players throw at another seat. */
export class EmojiConfigType extends rowType({
  /** The `EmojiID`. */
  type: column.number,
  name: column.text,
  enum: column.text,
  /** Lowest member level plus 1 that may use it. 0: everybody, 1: members, -1: not offered. */
  unlock: column.number,
  /** Currency of the price: 1: beans, 2: diamonds. */
  payType: column.number,
  /** Default; the server sends the current price. */
  price: column.number,
  /** Lowest member level plus 1 that throws it free of charge; 0: none. */
  freeLevel: column.number,
  order: column.number,
  /** "1" for the rapid-fire version. */
  icon: ['', ''] as readonly [isSuper: string, picture: string],
}) {}
