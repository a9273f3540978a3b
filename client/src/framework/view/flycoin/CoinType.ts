import { WarehouseID } from '#protocol/items.ts';

/** Currencies that fly to the money bar. Most numbers are item ids. */
export enum CoinType {
  FuQuan = 2,
  populationLimit = 3,
  population = 4,
  Diamond = 5,
  Coin = 50,
  YuanBao = 55,
  Money = 10000,
  ManorExperience = 10001,
  Gold = 10003,
}

/** The screens with money bars. */
export const FlyCoinKey = {
  Hall: 'Hall',
  Room: 'Room',
  SecondHall: 'SecondHall',
  Shop: 'Shop',
  Manor: 'Manor',
  ManorRecharge: 'ManorRecharge',
  Card: 'Card',
  Synthesis: 'Synthesis',
} as const;
export type FlyCoinKey = (typeof FlyCoinKey)[keyof typeof FlyCoinKey];

export const COIN_TO_WAREHOUSE_MAP: Readonly<Partial<Record<CoinType, WarehouseID>>> = {
  [CoinType.Coin]: WarehouseID.Bean,
  [CoinType.Diamond]: WarehouseID.Diamond,
  [CoinType.Money]: WarehouseID.Money,
  [CoinType.ManorExperience]: WarehouseID.ManorExp,
  [CoinType.Gold]: WarehouseID.Gold,
};

/** Currencies that only exist on the farm. */
export const MANOR_ASSET_TYPES: ReadonlySet<CoinType> = new Set([
  CoinType.Money,
  CoinType.ManorExperience,
  CoinType.Gold,
]);

/** The key of the topmost screen with a money bar. */
export const onTop: { key: FlyCoinKey } = { key: FlyCoinKey.Hall };
