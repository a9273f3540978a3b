// Where the web API is, and what every call carries.

import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';

export type UrlKind = 'request' | 'ma';
export type UrlFamily = 'com' | 'wxpay' | 'huaweiPay' | 'iosminigamepay';

/** What every call of the web API resolves with. It never fails. */
export interface HttpReply {
  /** 200 a reply came, 404 none, 303 a call with the same key is still under way. */
  code: 200 | 404 | 303;
  dt: {
    /** The reply's `code`, else its `status`, else -1. */
    status: number;
    msg?: string;
    /** The reply's `data`. */
    // oxlint-disable-next-line typescript/no-explicit-any
    res: any;
    [member: string]: unknown;
  };
}

export interface HttpOptions {
  /** While a call with this key is under way, others with it are refused. */
  block?: string;
  /** Attempts, 500 ms apart; -1 without end. The server does only once what they ask. */
  retry?: number;
  /** Milliseconds in which attempts go on, however many there are. Time without a connection doesn't count. */
  patience?: number;
  /** What a patient call asks for, when its text also holds the time: the next try means the same. */
  order?: string;
  /** A patient call that nobody tapped for: the player doesn't see that it is under way. */
  silent?: boolean;
  urlInfo?: UrlFamily;
  /** Milliseconds for one attempt. */
  timeout?: number;
}

const PATHS: Record<UrlFamily, Record<UrlKind, string>> = {
  com: { request: '/lumo58/api.php', ma: '/lumo58/index.php' },
  wxpay: { request: '/lumo58/pay/weixinPay.php', ma: '' },
  huaweiPay: { request: '/lumo58/pay/notify_huawei_new.php', ma: '' },
  iosminigamepay: { request: '/lumo58/ajax/generateOrder.php', ma: '' },
};

/** Scheme and host of the test and of the live servers. */
interface Domain {
  test: string;
  online: string;
}

/** The page's own server; the hosts of the other builds speak https. */
const local = globalThis.location?.origin ?? 'http://127.0.0.1:5173';
/** Where pictures are that the server names by their paths. */
export const contentSite = local;
const commonDomain: Domain = { test: local, online: 'https://web.village.example' };
const secondLive = 'https://web2.village.example';

/** Where the customer service listens. */
const serviceLine: Domain = {
  test: `${local.replace(/^http/, 'ws')}/service`,
  online: 'wss://service.village.example:9522/',
};

/** By channel. */
const specialDoMain: Record<string, Domain> = {
  777: { test: 'https://', online: 'https://' },
  814: { test: commonDomain.test, online: secondLive },
  754: { test: commonDomain.test, online: secondLive },
};

/** The live servers. */
const ONLINE = 1;
const pick = ({ test, online }: Domain): string => (game.SERVERTYPE === ONLINE ? online : test);

export const httpUtils = {
  commonDomain,
  specialDoMain,

  getCommonDoMainUrl(kind: UrlKind, urlInfo: UrlFamily = 'com'): string {
    return pick(specialDoMain[game.PFID] ?? commonDomain) + PATHS[urlInfo][kind];
  },

  getServiceUrl: (): string => pick(serviceLine),

  /** Read anew for every call: before the login some of it is empty. */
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
