// The shop, offers, membership, mail, exchange and the profile. Each call resolves with the whole reply.

import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { encodeBase64 } from '#client/framework/shared/utils/encode-utils.ts';
import { logger } from '#engine/log.ts';
import type { WebReply, WebRoute } from '#protocol/webApi.ts';
import { OrderCalls } from './OrderCalls.ts';
import { CLAIM } from './SessionCalls.ts';

const log = logger('web api');

/** Pages of the shop that refuse each other while one of them loads. */
const PAGE = { block: 'vizShopinit' };

type Reply<R extends WebRoute> = Promise<WebReply<R>>;

export class ShopCalls extends OrderCalls {
  // Shop

  getShopData(): Reply<'vizShop init'>;
  getShopData(page: 'paperCoin' | 'goldCoin'): Reply<'vizShop goldCoin'>;
  getShopData(page: 'init' | 'paperCoin' | 'goldCoin' = 'init') {
    return this.call(`vizShop ${page}`, [], PAGE);
  }
  getFarmPackages(currency: number): Reply<'vizShop farmPackages'> {
    return this.call('vizShop farmPackages', [currency]);
  }
  /** 1 gold bars, 2 paper money, for diamonds. */
  mnExchange(kind: number, offer: number): Reply<'vizShop mnExchange'> {
    return this.claim('vizShop mnExchange', [kind, offer]);
  }
  /** @outside */
  getMonthCardData(): Reply<'vizShop card'> {
    return this.call('vizShop card', [], PAGE);
  }
  /** The pack that covers the missing diamonds. */
  getSynShopData(missing: number): Reply<'vizShop recommend'> {
    return this.call('vizShop recommend', [missing], { block: 'vizSynShopinit' });
  }
  /** 1 frames, 2 clocks, 3 bubbles. */
  getShopDressUp(kind: number): Reply<'vizShop skin'> {
    return this.call('vizShop skin', [kind], { block: 'vizShopDressUpinit' });
  }
  /** @outside */
  getShopHeroData(): Reply<'vizShop hero'> {
    return this.call('vizShop hero', [], { block: 'vizShopHeroinit' });
  }
  buyDressUpSkin(kind: number, id: number): Reply<'vizShop buySkin'> {
    return this.claim('vizShop buySkin', [kind, id], { block: 'buyddzShopDressUp' });
  }
  buyHero(id: number): Reply<'vizShop buyHero'> {
    return this.claim('vizShop buyHero', [id], { block: 'buyddzShopHero' });
  }
  /** Status 1: bought. */
  dianmondToBean(goods: number): Promise<HttpReply> {
    return TovrakHttp.send('ma', { m: 'mobileuser', a: 'diamondExchange' }, { param: [goods] }, CLAIM);
  }

  // First charge and offers

  getFirstChargeData(): Reply<'firstPay newInit'> {
    return this.call('firstPay newInit', []);
  }
  /** @outside */
  getFirstChargeReward(): Reply<'firstPay newReward'> {
    return this.claim('firstPay newReward', []);
  }
  /** @outside */
  getNewFirstChargeReward(): Reply<'vizShop firstPayInfo'> {
    return this.call('vizShop firstPayInfo', []);
  }
  /** @outside */
  getNewFirstPayReward(value: unknown): Reply<'vizShop firstPayReward'> {
    return this.claim('vizShop firstPayReward', [value]);
  }
  getVIzManorFirstChargeInfo(): Reply<'vizShop vizMnFirst'> {
    return this.call('vizShop vizMnFirst', []);
  }
  getVIzManorFirstChargePayReward(day: number): Reply<'vizShop vizMnFirstReward'> {
    return this.claim('vizShop vizMnFirstReward', [day]);
  }
  /** @outside */
  getManorFirstPayData(): Reply<'vizShop mnFirstPay'> {
    return this.call('vizShop mnFirstPay', [], PAGE);
  }
  /** @outside */
  getManorFirstPayReward(value: unknown): Reply<'vizShop getMoniFpReward'> {
    return this.claim('vizShop getMoniFpReward', [value], PAGE);
  }
  funPackInit(gameType: number, baseScore: number): Reply<'vizShop playGift'> {
    log.info('funPackInit--', gameType, baseScore);
    return this.call('vizShop playGift', [gameType, baseScore]);
  }
  dailyOddsInit(): Reply<'preference dayInit'> {
    return this.call('preference dayInit', []);
  }
  noBeanTwoInit(gameType: number, baseScore: number): Reply<'preference bankrupt'> {
    return this.call('preference bankrupt', [gameType, baseScore]);
  }
  returnSend(baseScore: number, lost: number): Reply<'preference returnSend'> {
    return this.call('preference returnSend', [baseScore, lost], { block: 'returnSend' });
  }
  noMoneyInit(gameType: number, baseScore: number): Reply<'VizWx.shortageTips'> {
    return this.call('VizWx.shortageTips', [gameType, baseScore]);
  }
  getInvestmentGiftData(): Reply<'invert init'> {
    return this.call('invert init', []);
  }
  getInvestmentGiftActivate(product: number): Reply<'invert sensitize'> {
    return this.claim('invert sensitize', [product]);
  }
  getInvestmentGiftRewards(product: number): Reply<'invert reward'> {
    return this.claim('invert reward', [product]);
  }
  /** @outside */
  initBuyInfo(...values: [unknown, unknown, unknown, unknown]): Reply<'prevent prevent'> {
    return this.call('prevent prevent', values);
  }

  // What minors may pay. The text of a refusal stands beside the record.

  private payLimitOf(action: string, ...param: unknown[]): Promise<HttpReply> {
    return TovrakHttp.send('ma', { m: 'mobileuser', a: action }, { param });
  }
  getPayLimit(yuan: string): Promise<HttpReply> {
    return this.payLimitOf('payLimit', yuan);
  }
  /** @outside */
  getgrowPayLimit(value: unknown): Promise<HttpReply> {
    return this.payLimitOf('growPayLimit', value);
  }
  payLimitAge(yuan: number): Promise<HttpReply> {
    return this.payLimitOf('payLimitAge', yuan, user.otime);
  }
  /** `data` of the body: a code to scan, as Base64. */
  newIOSWechatGamePay(info: string): Promise<HttpReply> {
    return TovrakHttp.send('request', {}, { gameid: game.GAMEID, info }, { urlInfo: 'iosminigamepay' });
  }

  // Membership

  initVipNew(): Reply<'VizWx.vipInfoNew'> {
    return this.call('VizWx.vipInfoNew', []);
  }
  /** @outside */
  initShopVipNew(): Reply<'VizWx.vipShop'> {
    return this.call('VizWx.vipShop', []);
  }
  vipReward(card: number): Reply<'VizWx.vipReward'> {
    return this.claim('VizWx.vipReward', [card]);
  }
  toolGift(): Reply<'vizShop toolGift'> {
    return this.call('vizShop toolGift', []);
  }
  roomAct(): Reply<'VizWx.roomAct'> {
    return this.call('VizWx.roomAct', [], { block: 'roomAct' });
  }
  initFreeVip(): Reply<'inspectVip init'> {
    return this.call('inspectVip init', [], { block: 'init' });
  }
  freeVip(): Reply<'inspectVip reward'> {
    return this.claim('inspectVip reward', [], { block: 'inspectVip' });
  }

  // Mail

  getMailNew(): Reply<'VizWx.getMail'> {
    return this.call('VizWx.getMail', []);
  }
  getMailAllReward(): Reply<'VizWx.allMailReward'> {
    return this.claim('VizWx.allMailReward', []);
  }
  getMailReward(id: string, phone?: string): Reply<'VizWx.mailReward'> {
    return this.claim('VizWx.mailReward', [id, phone]);
  }
  readMail(ids: string[]): Reply<'VizWx.read'> {
    return this.call('VizWx.read', [ids.join()]);
  }
  deleteMail(ids: string[]): Reply<'VizWx.delMail'> {
    return this.call('VizWx.delMail', [ids.join()]);
  }

  // Exchange of coupons

  getExchangeInitData(): Reply<'VizWx.exchangeInitNew'> {
    return this.call('VizWx.exchangeInitNew', []);
  }
  getExchangeReward(
    kind: number,
    offer: number,
    phone?: string,
    name?: string,
    address?: string,
  ): Reply<'VizWx.exchangeNew'> {
    return this.claim('VizWx.exchangeNew', [kind, offer, phone, name, address ? encodeBase64(address) : address]);
  }
  /** @outside */
  getMatchExchangeReward(item: number, phone: string): Reply<'VizWx.exchangeBill'> {
    return this.claim('VizWx.exchangeBill', [item, phone]);
  }
  getExchangeRecord(): Reply<'VizWx.exchangeLog'> {
    return this.call('VizWx.exchangeLog', []);
  }
  exchangeRoomInit(prop: number): Reply<'VizWx.exchangeRoomInit'> {
    return this.call('VizWx.exchangeRoomInit', [prop]);
  }

  // Rankings and notices

  /** @outside */
  getStarRank(first: unknown, second: unknown): Reply<'VizWx.starRank'> {
    return this.call('VizWx.starRank', [first, second]);
  }
  /** @outside */
  getMonthRank(first: unknown, second: unknown): Reply<'VizWx.monthRank'> {
    return this.call('VizWx.monthRank', [first, second]);
  }
  /** @outside */
  getSeansonRank(first: unknown, second: unknown): Reply<'VizWx.seasonRank'> {
    return this.call('VizWx.seasonRank', [first, second]);
  }
  /** @outside */
  matchOfflineNotice(first: unknown, second: unknown): Reply<'VizWx.matchNotice'> {
    return this.call('VizWx.matchNotice', [first, second]);
  }

  // Profile

  getUserInfo(uid: number): Reply<'VizWx.getInfo'> {
    return this.call('VizWx.getInfo', [uid]);
  }
  getHeadInfo(): Reply<'VizWx.face init'> {
    return this.call('VizWx.face init', []);
  }
  changeHead(id: number): Reply<'VizWx.face change'> {
    return this.call('VizWx.face change', [id]);
  }
}
