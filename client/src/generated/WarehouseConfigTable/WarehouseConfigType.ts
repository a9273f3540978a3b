import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** An item of the card game or the farm. */
export class WarehouseConfigType extends rowType({
  itemId: column.number,
  name: column.text,
  /** Its name in `WarehouseID`. */
  enum: column.text,
  /**
   * 1 currencies and counters of the farm, 2 crops, 3 animals, 4 feeds and products, 5 knowledge book, 6 search ticket,
   * 7 tickets, plans and materials, 8 seeds and skins, 9 chest of materials, -1 items of the card game.
   */
  type: column.number,
  dec: column.text,
  /** 0 of the card game; -1 of the farm, whose pictures are named by the item id. */
  isManor: column.number,
  /** 1 goods whose purchase is hinted at. */
  isShow: column.number,
  /** Tab of the warehouse: 1 crops, 2 feeds and products, 3 materials; -1 not kept there. */
  storageType: column.number,
  /** Paper money for one unit. */
  sell: column.number,
  /** Gold bars for one missing unit. */
  goldValue: column.number,
  /** What the item tip can open: 1 knowledge book, 2 role skin, 3 courtyard or animal skin. */
  effectType: column.number,
  /** Experience of a knowledge book. */
  effectNum: column.number,
  /** Units that a request to friends asks for. */
  resortNum: column.number,
  /** Units that one bundle stands for. */
  count: column.number,
  canUse: column.number,
  /** Tab of the backpack: 1 props, 2 tickets, 3 boxes, 4 fragments; -1 not kept there. */
  vizType: column.number,
  /** Picture of an item of the card game. */
  Icon: column.text,
  timeName: column.text,
  /** Text with markup for the backpack. */
  packWrite: column.text,
  /** Where to get it: rows of the item paths. */
  pathId: column.numbers,
  /** For giving it to a friend who asked. */
  contributeReward: column.items,
  /** What a chest may hold; it gives one of them. */
  randomItems: column.items,
}) {}
