// The data of the shop's pages, and how it is loaded.

import { ShopPage } from '#client/src/common/shopPages.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { GoodKind } from '#protocol/numbers.ts';
import type { Bonus, DiamondOffer, ShopPack, WebPayload } from '#protocol/webApi.ts';

export type ExchangeOffer = WebPayload<'VizWx.exchangeInitNew'>[number];

/** The rows of pages from the web API; null until they are loaded. */
export interface Rows {
  [ShopPage.beans]: ShopPack[] | null;
  [ShopPage.diamonds]: ShopPack[] | null;
  [ShopPage.exchange]: ExchangeOffer[] | null;
  [ShopPage.gold]: DiamondOffer[] | null;
  [ShopPage.money]: DiamondOffer[] | null;
}
export type WebPage = keyof Rows;

export const noRows = (): Rows => ({
  [ShopPage.beans]: null,
  [ShopPage.diamonds]: null,
  [ShopPage.exchange]: null,
  [ShopPage.gold]: null,
  [ShopPage.money]: null,
});

export const isWebPage = (page: ShopPage): page is WebPage => page !== ShopPage.props && page !== ShopPage.dress;

/** A pack that is sold for yuan. */
export class ShopItemData {
  /** 1 beans, 2 diamonds. */
  type = 1;
  discount = 0;
  /** 1: the first purchase doubles. */
  firstDouble = 0;
  rate = 0;
  applecfg?: string;

  constructor(
    readonly id: number,
    /** Price in yuan. */
    readonly use: number,
    readonly reward: number,
    /** Extra amount. */
    readonly add: number,
    /** 0: never bought. */
    readonly ispay: number,
    readonly desc: string,
    applecfg?: string,
  ) {
    if (applecfg) this.applecfg = applecfg;
  }

  static of(type: 1 | 2, { id, use, reward, add, ispay, desc, applecfg, discount, firstDouble }: ShopPack) {
    const item = new ShopItemData(id, use, reward, add, ispay, desc, applecfg);
    return Object.assign(item, { type, discount: discount ?? 0, firstDouble: type === 2 ? firstDouble : 0 });
  }
}

/** The bonus for members or nobles. */
export type PageBonus = Bonus | null;

/** A prop that is sold for diamonds. */
export interface PropOffer {
  /** The id for the purchase. */
  taskId: number;
  id: number;
  shopId: number;
  name: string;
  write: string;
  price: number;
  /** Number of props in the pack. */
  count: number;
  des: string;
}

const ALL_PROPS = -1;
/** Cards for friend rooms, which are sold there. */
const isForFriends = (item: number): boolean => item >= 105 && item <= 116;

/** Null if there was no reply. */
export async function loadProps(): Promise<PropOffer[] | null> {
  const reply = await socketSend.getShopPropInfo(ALL_PROPS);
  if (!reply) return null;
  return reply.rInfo.flatMap(({ id: taskId, shopId, needDiamond: price, count, describe: des }) => {
    const { name = '', url, write } = ConfigMgr.getConfigInfo(GoodKind.Item, shopId);
    const isHidden = isForFriends(shopId) || ['', '-1'].includes(url);
    return isHidden ? [] : [{ taskId, id: shopId, shopId, name, write, price, count, des }];
  });
}
