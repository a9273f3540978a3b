import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A prop to throw at another seat. */
export class EmojiConfigType extends rowType({
  /** Its `EmojiID`. */
  type: column.number,
  name: column.text,
  enum: column.text,
  /** Member level plus 1 from which it may be used: 0 everybody, 1 members. -1: not offered. */
  unlock: column.number,
  /** What a throw costs: 1 beans, 2 diamonds. */
  payType: column.number,
  /** The server sends the current price. */
  price: column.number,
  /** Member level plus 1 from which throws are free; 0 never. */
  freeLevel: column.number,
  order: column.number,
  /** "1" marks the rapid-fire variant. */
  icon: ['', ''] as readonly [isSuper: string, picture: string],
}) {}
