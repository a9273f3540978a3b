// Calls of the web API for shop, offers, VIP, mail, exchange and profile. Each returns the whole reply.

import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { encodeBase64 } from '#client/framework/shared/utils/encode-utils.ts';
import { logger } from '#engine/log.ts';
import type { WebReply, WebRoute } from '#protocol/webApi.ts';
import { CLAIM, call, claim } from './call.ts';

const log = logger('web api');

/** Only one of these pages can load at a time. */
const PAGE = { block: 'vizShopinit' };

type Reply<R extends WebRoute> = Promise<WebReply<R>>;

const payLimitOf = (action: string, ...param: unknown[]): Promise<HttpReply> =>
  TovrakHttp.send('ma', { m: 'mobileuser', a: action }, { param });

export const shopCalls = {
  // Shop

  getShopData<Page extends 'init' | 'paperCoin' | 'goldCoin' = 'init'>(page?: Page): Reply<`vizShop ${Page}`> {
    return call(`vizShop ${page ?? ('init' as Page)}`, [], PAGE);
  },
  getFarmPackages(currency: number): Reply<'vizShop farmPackages'> {
    return call('vizShop farmPackages', [currency]);
  },
  /** Exchanges diamonds. 1: gold bars, 2: paper money. */
  mnExchange(kind: number, offer: number): Reply<'vizShop mnExchange'> {
    return claim('vizShop mnExchange', [kind, offer]);
  },
  /** @outside */
  getMonthCardData(): Reply<'vizShop card'> {
    return call('vizShop card', [], PAGE);
  },
  /** The pack that covers the missing diamonds. */
  getSynShopData(missing: number): Reply<'vizShop recommend'> {
    return call('vizShop recommend', [missing], { block: 'vizSynShopinit' });
  },
  /** 1: portrait frames, 2: clocks, 3: bubbles. */
  getShopDressUp(kind: number): Reply<'vizShop skin'> {
    return call('vizShop skin', [kind], { block: 'vizShopDressUpinit' });
  },
  /** @outside */
  getShopHeroData(): Reply<'vizShop hero'> {
    return call('vizShop hero', [], { block: 'vizShopHeroinit' });
  },
  buyDressUpSkin(kind: number, id: number): Reply<'vizShop buySkin'> {
    return claim('vizShop buySkin', [kind, id], { block: 'buyddzShopDressUp' });
  },
  buyHero(id: number): Reply<'vizShop buyHero'> {
    return claim('vizShop buyHero', [id], { block: 'buyddzShopHero' });
  },
  /** Status 1: bought. */
  dianmondToBean(goods: number): Promise<HttpReply> {
    return TovrakHttp.send('ma', { m: 'mobileuser', a: 'diamondExchange' }, { param: [goods] }, CLAIM);
  },

  // First payment and offers

  getFirstChargeData(): Reply<'firstPay newInit'> {
    return call('firstPay newInit', []);
  },
  /** @outside */
  getFirstChargeReward(): Reply<'firstPay newReward'> {
    return claim('firstPay newReward', []);
  },
  /** @outside */
  getNewFirstChargeReward(): Reply<'vizShop firstPayInfo'> {
    return call('vizShop firstPayInfo', []);
  },
  /** @outside */
  getNewFirstPayReward(value: unknown): Reply<'vizShop firstPayReward'> {
    return claim('vizShop firstPayReward', [value]);
  },
  getVIzManorFirstChargeInfo(): Reply<'vizShop vizMnFirst'> {
    return call('vizShop vizMnFirst', []);
  },
  getVIzManorFirstChargePayReward(day: number): Reply<'vizShop vizMnFirstReward'> {
    return claim('vizShop vizMnFirstReward', [day]);
  },
  /** @outside */
  getManorFirstPayData(): Reply<'vizShop mnFirstPay'> {
    return call('vizShop mnFirstPay', [], PAGE);
  },
  /** @outside */
  getManorFirstPayReward(value: unknown): Reply<'vizShop getMoniFpReward'> {
    return claim('vizShop getMoniFpReward', [value], PAGE);
  },
  funPackInit(gameType: number, baseScore: number): Reply<'vizShop playGift'> {
    log.info('funPackInit--', gameType, baseScore);
    return call('vizShop playGift', [gameType, baseScore]);
  },
  dailyOddsInit(): Reply<'preference dayInit'> {
    return call('preference dayInit', []);
  },
  noBeanTwoInit(gameType: number, baseScore: number): Reply<'preference bankrupt'> {
    return call('preference bankrupt', [gameType, baseScore]);
  },
  returnSend(baseScore: number, lost: number): Reply<'preference returnSend'> {
    return call('preference returnSend', [baseScore, lost], { block: 'returnSend' });
  },
  noMoneyInit(gameType: number, baseScore: number): Reply<'VizWx.shortageTips'> {
    return call('VizWx.shortageTips', [gameType, baseScore]);
  },
  getInvestmentGiftData(): Reply<'invert init'> {
    return call('invert init', []);
  },
  getInvestmentGiftActivate(product: number): Reply<'invert sensitize'> {
    return claim('invert sensitize', [product]);
  },
  getInvestmentGiftRewards(product: number): Reply<'invert reward'> {
    return claim('invert reward', [product]);
  },
  /** @outside */
  initBuyInfo(...values: [unknown, unknown, unknown, unknown]): Reply<'prevent prevent'> {
    return call('prevent prevent', values);
  },

  // Payment limits for minors. The text of a refusal is in `msg`.

  getPayLimit(yuan: string): Promise<HttpReply> {
    return payLimitOf('payLimit', yuan);
  },
  /** @outside */
  getgrowPayLimit(value: unknown): Promise<HttpReply> {
    return payLimitOf('growPayLimit', value);
  },
  payLimitAge(yuan: number): Promise<HttpReply> {
    return payLimitOf('payLimitAge', yuan, user.otime);
  },
  /** `data` of the reply is a QR code in Base64. */
  newIOSWechatGamePay(info: string): Promise<HttpReply> {
    return TovrakHttp.send('request', {}, { gameid: game.GAMEID, info }, { urlInfo: 'iosminigamepay' });
  },

  // VIP

  initVipNew(): Reply<'VizWx.vipInfoNew'> {
    return call('VizWx.vipInfoNew', []);
  },
  /** @outside */
  initShopVipNew(): Reply<'VizWx.vipShop'> {
    return call('VizWx.vipShop', []);
  },
  vipReward(card: number): Reply<'VizWx.vipReward'> {
    return claim('VizWx.vipReward', [card]);
  },
  toolGift(): Reply<'vizShop toolGift'> {
    return call('vizShop toolGift', []);
  },
  roomAct(): Reply<'VizWx.roomAct'> {
    return call('VizWx.roomAct', [], { block: 'roomAct' });
  },
  initFreeVip(): Reply<'inspectVip init'> {
    return call('inspectVip init', [], { block: 'init' });
  },
  freeVip(): Reply<'inspectVip reward'> {
    return claim('inspectVip reward', [], { block: 'inspectVip' });
  },

  // Mail

  getMailNew(): Reply<'VizWx.getMail'> {
    return call('VizWx.getMail', []);
  },
  getMailAllReward(): Reply<'VizWx.allMailReward'> {
    return claim('VizWx.allMailReward', []);
  },
  getMailReward(id: string, phone?: string): Reply<'VizWx.mailReward'> {
    return claim('VizWx.mailReward', [id, phone]);
  },
  readMail(ids: string[]): Reply<'VizWx.read'> {
    return call('VizWx.read', [ids.join()]);
  },
  deleteMail(ids: string[]): Reply<'VizWx.delMail'> {
    return call('VizWx.delMail', [ids.join()]);
  },

  // Coupon exchange

  getExchangeInitData(): Reply<'VizWx.exchangeInitNew'> {
    return call('VizWx.exchangeInitNew', []);
  },
  getExchangeReward(
    kind: number,
    offer: number,
    phone?: string,
    name?: string,
    address?: string,
  ): Reply<'VizWx.exchangeNew'> {
    return claim('VizWx.exchangeNew', [kind, offer, phone, name, address ? encodeBase64(address) : address]);
  },
  /** @outside */
  getMatchExchangeReward(item: number, phone: string): Reply<'VizWx.exchangeBill'> {
    return claim('VizWx.exchangeBill', [item, phone]);
  },
  getExchangeRecord(): Reply<'VizWx.exchangeLog'> {
    return call('VizWx.exchangeLog', []);
  },
  exchangeRoomInit(prop: number): Reply<'VizWx.exchangeRoomInit'> {
    return call('VizWx.exchangeRoomInit', [prop]);
  },

  // Rankings and notices

  /** @outside */
  getStarRank(first: unknown, second: unknown): Reply<'VizWx.starRank'> {
    return call('VizWx.starRank', [first, second]);
  },
  /** @outside */
  getMonthRank(first: unknown, second: unknown): Reply<'VizWx.monthRank'> {
    return call('VizWx.monthRank', [first, second]);
  },
  /** @outside */
  getSeansonRank(first: unknown, second: unknown): Reply<'VizWx.seasonRank'> {
    return call('VizWx.seasonRank', [first, second]);
  },
  /** @outside */
  matchOfflineNotice(first: unknown, second: unknown): Reply<'VizWx.matchNotice'> {
    return call('VizWx.matchNotice', [first, second]);
  },

  // Profile

  getUserInfo(uid: number): Reply<'VizWx.getInfo'> {
    return call('VizWx.getInfo', [uid]);
  },
  getHeadInfo(): Reply<'VizWx.face init'> {
    return call('VizWx.face init', []);
  },
  changeHead(id: number): Reply<'VizWx.face change'> {
    return call('VizWx.face change', [id]);
  },
};
