// What the shop's pages show, and where it comes from.

import { ShopPage } from '#client/src/common/shopPages.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { GoodKind } from '#protocol/numbers.ts';
import type { Bonus, DiamondOffer, ShopPack, WebPayload } from '#protocol/webApi.ts';

export type ExchangeOffer = WebPayload<'VizWx.exchangeInitNew'>[number];

/** The rows of the pages that the web API fills; null until they are asked for. */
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

/** Sold for yuan. */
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
    /** Yuan. */
    readonly use: number,
    readonly reward: number,
    /** On top of it. */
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

/** More for members or nobles. */
export type PageBonus = Bonus | null;

/** A prop that is sold for diamonds. */
export interface PropOffer {
  /** What the purchase names. */
  taskId: number;
  id: number;
  shopId: number;
  name: string;
  write: string;
  price: number;
  /** How many a pack holds. */
  count: number;
  des: string;
}

const ALL_PROPS = -1;
/** Cards for friend rooms are sold there. */
const isForFriends = (item: number): boolean => item >= 105 && item <= 116;

/** Null when no answer came. */
export async function loadProps(): Promise<PropOffer[] | null> {
  const reply = await socketSend.getShopPropInfo(ALL_PROPS);
  if (!reply) return null;
  return reply.rInfo.flatMap(({ id: taskId, shopId, needDiamond: price, count, describe: des }) => {
    const { name = '', url, write } = ConfigMgr.getConfigInfo(GoodKind.Item, shopId);
    const isHidden = isForFriends(shopId) || ['', '-1'].includes(url);
    return isHidden ? [] : [{ taskId, id: shopId, shopId, name, write, price, count, des }];
  });
}
