import { game } from '#client/core/data/GameData.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { purchase } from '#client/src/framework/sdk/pay/paid.ts';
import { logger } from '#engine/log.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { android } from './shell.ts';

const log = logger('payment');

export const DELIVERED = 200;

/**
 * Asks the server to deliver a purchase, and then consumes it in the store. Null if there was no reply: the store keeps the
 * purchase.
 */
export async function deliverHuawei(productId: string, token: string, accountFlag: string, notify: unknown) {
  const body = { gameid: game.GAMEID, productId, purchaseToken: token, accountFlag };
  const { code, dt } = await TovrakHttp.send('request', {}, body, { urlInfo: 'huaweiPay' });
  log.info('发货结果', JSON.stringify(dt));
  if (code !== SUCCESS || !dt) return null;
  if (dt.status === DELIVERED) {
    if (notify) {
      const paid = purchase.onPaid;
      purchase.onPaid = null;
      paid?.();
    }
    android.call('thirdSdk/IAPManager', 'consumeOwnedPurchase', String(productId), String(token));
  }
  return { status: dt.status, msg: String(dt.msg ?? '') };
}
