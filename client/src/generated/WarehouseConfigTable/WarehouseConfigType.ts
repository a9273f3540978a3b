import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** An item of the card game or the farm. */
export class WarehouseConfigType extends rowType({
  itemId: column.number,
  name: column.text,
  /** Name in `WarehouseID`. */
  enum: column.text,
  /**
   * 1: currencies and counters of the farm, 2: crops, 3: animals, 4: feeds and products, 5: knowledge books, 6: search
   * tickets, 7: tickets, plans and materials, 8: seeds and skins, 9: chests of materials, -1: items of the card game.
   */
  type: column.number,
  dec: column.text,
  /** 0: item of the card game. -1: item of the farm; its picture is named by the item id. */
  isManor: column.number,
  /** 1: flies into the store when it is bought. */
  isShow: column.number,
  /** Tab of the warehouse: 1: crops, 2: feeds and products, 3: materials, -1: not stored there. */
  storageType: column.number,
  /** Selling price in paper money. */
  sell: column.number,
  /** Price in gold bars if the player lacks one. */
  goldValue: column.number,
  /**
   * What the item's tip can open: 1: knowledge book, 2: the farmer's outfits, 3: skins for the courtyard and the animals.
   */
  effectType: column.number,
  /** Experience that a knowledge book gives. */
  effectNum: column.number,
  /** Amount in a request to friends. */
  resortNum: column.number,
  /** Amount that a bundle contains. */
  count: column.number,
  canUse: column.number,
  /** Tab of the backpack: 1: props, 2: tickets, 3: boxes, 4: fragments, -1: not stored there. */
  vizType: column.number,
  /** Picture, for items of the card game. */
  Icon: column.text,
  timeName: column.text,
  /** Description in the backpack, with markup. */
  packWrite: column.text,
  /** Ids in `ItemPathConfigTable`: where to get it. */
  pathId: column.numbers,
  /** Reward for giving it to a friend who requested it. */
  contributeReward: column.items,
  /** A chest contains one of these. */
  randomItems: column.items,
}) {}
