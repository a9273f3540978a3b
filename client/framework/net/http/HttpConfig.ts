// Addresses of the web API, and the parameters that every call carries.

import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';

export type UrlKind = 'request' | 'ma';
export type UrlFamily = 'com' | 'wxpay' | 'huaweiPay' | 'iosminigamepay';

/** The result of every call to the web API. Calls never reject. */
export interface HttpReply {
  /** 200: answered. 404: no answer. 303: refused, since a call with the same `block` key is under way. */
  code: 200 | 404 | 303;
  dt: {
    /** The reply's `code`, or its `status`, or -1. */
    status: number;
    msg?: string;
    /** The reply's `data`. */
    // oxlint-disable-next-line typescript/no-explicit-any
    res: any;
    [member: string]: unknown;
  };
}

export interface HttpOptions {
  /** While a call with this key is under way, further ones are refused. */
  block?: string;
  /** Number of attempts, 500 ms apart; -1 for no limit. Retries are idempotent: the server executes the call once. */
  retry?: number;
  /** Timeout for all attempts together, in ms, whatever `retry` says. Time without a connection doesn't count. */
  patience?: number;
  /** Identifies the claim if the parameters also contain the time: a retry with the same `order` is the same claim. */
  order?: string;
  /** The player didn't start this call: no waiting view is shown. */
  silent?: boolean;
  urlInfo?: UrlFamily;
  /** Timeout of one attempt, in ms. */
  timeout?: number;
}

const PATHS: Record<UrlFamily, Record<UrlKind, string>> = {
  com: { request: '/lumo58/api.php', ma: '/lumo58/index.php' },
  wxpay: { request: '/lumo58/pay/weixinPay.php', ma: '' },
  huaweiPay: { request: '/lumo58/pay/notify_huawei_new.php', ma: '' },
  iosminigamepay: { request: '/lumo58/ajax/generateOrder.php', ma: '' },
};

/** Scheme and host of the test server and of the live server. */
interface Domain {
  test: string;
  online: string;
}

/** The server of this page. The other hosts use https. */
const local = globalThis.location?.origin ?? 'http://127.0.0.1:5173';
/** Base address for pictures that the server names by path. */
export const contentSite = local;
const commonDomain: Domain = { test: local, online: 'https://web.village.example' };
const secondLive = 'https://web2.village.example';

/** WebSocket address of the customer service. */
const serviceLine: Domain = {
  test: `${local.replace(/^http/, 'ws')}/service`,
  online: 'wss://service.village.example:9522/',
};

/** Servers of single channels. */
const specialDoMain: Record<string, Domain> = {
  777: { test: 'https://', online: 'https://' },
  814: { test: commonDomain.test, online: secondLive },
  754: { test: commonDomain.test, online: secondLive },
};

/** Value of `SERVERTYPE` for the live servers. */
const ONLINE = 1;
const pick = ({ test, online }: Domain): string => (game.SERVERTYPE === ONLINE ? online : test);

export const httpUtils = {
  commonDomain,
  specialDoMain,

  getCommonDoMainUrl(kind: UrlKind, urlInfo: UrlFamily = 'com'): string {
    return pick(specialDoMain[game.PFID] ?? commonDomain) + PATHS[urlInfo][kind];
  },

  getServiceUrl: (): string => pick(serviceLine),

  /** Created for every call, since some values are empty before the login. */
  createDoMainParams() {
    return {
      gameid: game.GAMEID,
      version: game.VERSION,
      usid: game.USID,
      pfid: game.PFID,
      deceid: game.deviceID,
      type: game.GAMETYPE,
      mkey: sys.session,
      loginkey: sys.freeLoginKey,
      uid: user.uid,
      p: 'qqpy',
      lang: 0,
      platVersion: sys.wechatVersion,
    };
  },
};
