import { pictureOf } from '#client/src/common/showGood.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import type { Message } from '#protocol/messages.ts';

/** The tabs of the backpack, which are also the categories of items. */
export enum PackTab {
  All,
  Prop,
  Bond,
  GiftBox,
  Chip,
}

export interface PackEntry {
  /** 0: an empty cell. */
  id: number;
  num: number;
  name: string;
  canUse: boolean;
  /** Items in a box, or those to choose from. */
  reward: { id: number; count: number }[];
  url: string;
  /** Kind of reward: 4 an item, 1, 2, 3, 7 clothes. */
  type: number;
  /** Seconds since 1970, -1 for ever. */
  endTime: number;
  category: number;
  /** The currency for which it can be sold, and the price of one. */
  sellId: number;
  sellCount: number;
}

export const EMPTY: PackEntry = {
  id: 0,
  num: 0,
  name: '',
  canUse: false,
  reward: [],
  url: '',
  type: 0,
  endTime: -1,
  category: 0,
  sellId: 0,
  sellCount: 0,
};

/** Converts the server's record to an entry; null if there is no picture. */
export function packEntry(item: Message<'knapsack', 'S2C_SHOW_KNAPSACK_INFO'>['pInfo'][number]): PackEntry | null {
  const { type, id, count: num, canUse, cInfo: reward, endTime, sellId, sellCount } = item;
  const { name = '', url: own, type: category } = ConfigMgr.getConfigInfo(type, id);
  if (!own) return null;
  const url = pictureOf(type, id, own);
  return { type, id, num, canUse: canUse > 0, reward, endTime, sellId, sellCount, name, url, category: category || 0 };
}

export const isSellable = ({ sellId, sellCount }: PackEntry): boolean => sellId > 0 && sellCount > 0;
