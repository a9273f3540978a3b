// Plain names for the items that the server grants and takes most.

import { ItemID, WarehouseID } from '#protocol/items.ts';

export const BEANS: number = WarehouseID.Bean;
export const DIAMONDS: number = WarehouseID.Diamond;
/** Spent in the coupon shop. */
export const COUPONS: number = WarehouseID.FuQuan;
export const BLOOD_COINS: number = WarehouseID.BloodCoin;

// Used at the card table
export const COUNTER: number = WarehouseID.Marker;
export const SUPER_DOUBLE: number = WarehouseID.SuperDouble;
/** Shows the bottom cards before the bidding. */
export const LOOK: number = ItemID.FirstLook;
export const STREAK_CARD: number = ItemID.StreakCard;
export const RENAME_CARD: number = ItemID.RenameCard;

// Used on the farm
export const PAPER_MONEY: number = WarehouseID.Money;
export const GOLD_BARS: number = WarehouseID.Gold;
export const EXPERIENCE: number = WarehouseID.ManorExp;
export const BEAUTY: number = WarehouseID.Beautiful;
export const REPUTATION: number = WarehouseID.Reputation;
