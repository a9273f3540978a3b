// Calls of the web API for payments: creates orders and requests the delivery of paid goods. Each call returns the whole
// reply.

import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import type { HttpOptions, HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { logger } from '#engine/log.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { ErrorReport } from '../../framework/report/ErrorReport.ts';
import { call } from './call.ts';
import { qqPaymentProof, receiptProof } from './signatures.ts';

const log = logger('web api');

/** Time that a host needs to report a payment to the server. */
const STATUS_DELAY_MS = 1500;
const DELIVERED = 200;

/** The table where the player places the order, or zeros. */
function context(): { gametype: number; bet: number; bankrupt: number } {
  const { gameType: gametype, bet, bankrupt } = table.getPayNeedInfo();
  return { gametype, bet, bankrupt };
}

const send = (module: string, action: string, body: object, options?: HttpOptions): Promise<HttpReply> =>
  TovrakHttp.send('ma', { m: module, a: action }, body, options);

const order = (action: string, toolId: number, wxSession: string, options?: HttpOptions): Promise<HttpReply> =>
  send('mobileuser', action, { toolId, wxSession, ...context() }, options);

async function deliver(action: string, body: object, options?: HttpOptions): Promise<HttpReply> {
  const reply = await send('authcommon', action, body, options);
  const errCode = reply.code === SUCCESS ? reply.dt.res?.ret?.code : undefined;
  if (errCode !== undefined && Number(errCode) !== DELIVERED) {
    const payOrigin = ErrorReport.origin.wxmini;
    void ErrorReport.sendErrorDot({ portType: 2, moduleType: 2, errCode, payOrigin, otherData: 'wxminifahuo' });
  }
  return reply;
}

/** Sends an App Store receipt, which has five parts separated by "|". The second is a token. */
function receipt(line: string, action: string, retry: number, proof: (pieces: string[]) => string[]) {
  const pieces = line.split('|');
  const [first = '', accss_token = '', , fourth = '', fifth = ''] = pieces;
  const param = [fifth, fourth, first];
  log.info('----------请求发货');
  const query = { m: 'mobilemember', a: action, accss_token, retry };
  return TovrakHttp.send('ma', query, { param: [...param, ...proof(param)] });
}

export const orderCalls = {
  getOrder_Shop(goods: number, session: string): Promise<HttpReply> {
    return order('vizWxOrder', goods, session);
  },
  getOrderForKsong(goods: number, session: string): Promise<HttpReply> {
    return order('vizKgOrder', goods, session);
  },
  /** @outside */
  getOrderForSteam(goods: number, session: string): Promise<HttpReply> {
    return order('steamOrder', goods, session, { timeout: 20_000 });
  },
  getOrderForApp(goods: number, extra = '', token = '', openkey = ''): Promise<HttpReply> {
    const { PFID, USID } = game;
    const param = [goods, 1, `${PFID}${USID}`, 'android', extra, openkey];
    return send('mobileuser', 'payorder', { param, token, ...context() });
  },
  getOrderForIos(goods: number, extra = '', token = '', openkey = ''): Promise<HttpReply> {
    return send('mobileuser', 'payorder', { param: [goods, 1, 10, 'apple', extra, openkey], token });
  },
  /** @outside */
  getParamForApp(...param: unknown[]): Promise<HttpReply> {
    return send('mobileuser', 'leyuanorder', { param });
  },
  getWxOrderForApp(goodid: number): Promise<HttpReply> {
    const query = { platform: 'TovrakVIZ', uid: user.uid, goodid, cardTypeCombine: 0, gameid: game.GAMEID };
    return TovrakHttp.send('request', query, context(), { urlInfo: 'wxpay' });
  },
  getQQOrder_Shop(good_id: number): Promise<HttpReply> {
    return send('authcommon', 'vizQOrder', { good_id, session: sys.session_key, ...context() });
  },

  /** Whether a claim whose answer was lost has been granted. Null if unknown. */
  async isGranted(id: string): Promise<boolean | null> {
    const { dt } = await call('granted', [id]);
    return dt.res?.code === SUCCESS ? dt.res.data === 1 : null;
  },

  /** Status 2: delivered. */
  async getQQOrder_Status(order: string): Promise<HttpReply> {
    await new Promise((done) => setTimeout(done, STATUS_DELAY_MS));
    return send('mobileuser', 'getorderStatus', { param: [order] });
  },

  buySuccess_Shop(
    toolId: number,
    diamond_num: string,
    rmb_num: string,
    orderId: string,
    openid: string,
    session: string,
  ): Promise<HttpReply> {
    return deliver('vizWxPay', { toolId, diamond_num, rmb_num, orderId, openid, session });
  },
  kSongSendGoods(
    toolId: number,
    diamond_num: string,
    rmb_num: string,
    orderId: string,
    openid: string,
    session: string,
    is_from_sdk: number,
  ): Promise<HttpReply> {
    return deliver('vizKgPay', { toolId, diamond_num, rmb_num, orderId, openid, session, is_from_sdk });
  },
  steamSendGoods(
    toolId: number,
    diamond_num: string,
    rmb_num: string,
    orderId: string,
    openid: string,
    session: string,
    is_from_sdk: number,
  ): Promise<HttpReply> {
    const body = { toolId, diamond_num, rmb_num, orderId, openid, session, is_from_sdk };
    return deliver('vizSteamPay', body, { timeout: 10_000 });
  },
  qqBuySuccess_Shop(toolid: number, uid: string, pid: string, session: string): Promise<HttpReply> {
    return send('authcommon', 'qqgamePay', { toolid, pid, sign: qqPaymentProof(uid, pid), session });
  },

  /** `retry` 1: the receipt was stored by an earlier run. */
  iosPayPost2(line: string, retry = 0): Promise<HttpReply> {
    return receipt(line, 'deliveryV2', retry, (pieces) => [receiptProof(pieces)]);
  },
  /** @outside */
  iosPayPost(line: string, retry = 0): Promise<HttpReply> {
    return receipt(line, 'deliveryNew', retry, () => []);
  },

  /** Call after a payment. The reply is ignored: the server pushes the new total. */
  getPamt(): Promise<HttpReply> {
    return TovrakHttp.send('request', { request: 'VizWx.getUserInfo' });
  },
};
