// Delivers goods that were paid for, with retries across reconnects and restarts. This is idempotent: the server delivers
// each order once.

import { game } from '#client/core/data/GameData.ts';
import { PlathfromGametype } from '#client/core/data/ServerType.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { logger } from '#engine/log.ts';
import { NO_SESSION, SUCCESS } from '#protocol/numbers.ts';
import { httpSend } from '../../../net/http/HttpSend.ts';
import { socketSend } from '../../../net/websocket/ServerSend.ts';
import { type Delivery, deliveryOf } from './pay-base.ts';

const log = logger('payment');

export const REFUSED = '操作失败,请重新尝试';

const DELIVERED = 2;
const RETRY_MS = 3000;

/** The delivery request of each host. On all other hosts the order's status is requested, which also delivers it. */
const CONFIRM: Record<string, (bought: Delivery) => Promise<HttpReply>> = {
  [PlathfromGametype.WEIXIN]: ({ id, use, orderId, openId, session_key }) =>
    httpSend.buySuccess_Shop(id, String(use), String(use), orderId, openId, session_key),
  [PlathfromGametype.WEB_MOBILE]: ({ id, uid, orderId, session }) =>
    httpSend.qqBuySuccess_Shop(id, String(uid), orderId, session),
  [PlathfromGametype.KSONG]: ({ id, use, orderId, openId, session_key, callbackType = 0 }) =>
    httpSend.kSongSendGoods(id, String(use), String(use), orderId, openId, session_key, callbackType),
  [PlathfromGametype.STEAM]: ({ id, use, orderId, openId, session_key, callbackType = 0 }) =>
    httpSend.steamSendGoods(id, String(use), String(use), orderId, openId, session_key, callbackType),
};

/** Orders that are being delivered: order id → id of the goods. */
const underWay = new Map<string, number>();
export const isUndelivered = (goods: number): boolean => [...underWay.values()].includes(goods);

/** Includes the orders of other tabs. */
const waiting = () => storage.latest('paidOrders');
const forget = (order: string): void =>
  storage.set(
    'paidOrders',
    waiting().filter(({ orderId }) => orderId !== order),
  );

/** Requests the goods once. Null if there was no valid reply: the order then stays on the device. */
async function ask(bought: Delivery): Promise<boolean | null> {
  const confirm = CONFIRM[game.GAMETYPE];
  const { code, dt } = await (confirm ? confirm(bought) : httpSend.getQQOrder_Status(bought.orderId));
  log.info('发货回调：', JSON.stringify(dt));
  // If another player has logged in meanwhile, the reply doesn't count.
  if (code !== SUCCESS || dt.status === NO_SESSION || bought.uid !== user.uid) return null;
  forget(bought.orderId);
  const { ret } = dt as { ret?: { code?: number } };
  return dt.status === DELIVERED || (confirm !== undefined && Number(ret?.code) === SUCCESS);
}

/** Requests the goods until the server replies. Null if the login has ended; the player's next login continues. */
export async function deliver(bought: Delivery): Promise<boolean | null> {
  const { id, orderId, use, uid, callbackType = 0 } = bought;
  forget(orderId);
  storage.set('paidOrders', [...waiting(), { uid, id, orderId, use, callbackType }]);
  underWay.set(orderId, id);
  let answer = await ask(bought);
  while (answer === null) {
    await sleep(RETRY_MS);
    if (uid !== user.uid) break;
    // The session may have changed, so the request is built again.
    answer = await ask({ ...deliveryOf(id, orderId, use), callbackType });
  }
  underWay.delete(orderId);
  return answer;
}

/** Runs after a login: requests the goods of orders from earlier runs. */
async function deliverWaiting(): Promise<void> {
  for (const { uid, id, orderId, use, callbackType = 0 } of waiting()) {
    if (uid !== user.uid || underWay.has(orderId)) continue;
    const isThere = await deliver({ ...deliveryOf(id, orderId, use), callbackType });
    if (isThere === null) continue;
    // No screen shows flying coins for it, and the push with the new money may not have arrived.
    if (isThere) {
      void socketSend.getMyMoney();
      events.emit('SHOP_UPDATE_VIP');
    }
    toast.show(isThere ? '购买成功!' : REFUSED);
  }
}

events.on('S2C_LOGIN', () => void deliverWaiting());
