import { user } from '#client/core/data/WxUserData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { logger } from '#engine/log.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { maySell } from '../../../../../common/selling.ts';
import { httpSend } from '../../../../../net/http/HttpSend.ts';
import { ErrorReport } from '../../../../report/ErrorReport.ts';
import { device } from '../../../device/device-entry.ts';
import { hostAccounts } from '../../../hosts/accounts.ts';
import { login } from '../../../login/login-entry.ts';
import { deliveryOf, PALPay, type PayRequest } from '../../pay-base.ts';
import { type OrderList, orderListOf, refused } from '../order.ts';

const log = logger('payment');

interface Order {
  amount: number;
  sn: string;
  isenough?: number;
  kgorder: string;
  product: string;
  kgGoodsId: string;
  goodsName: string;
  positionId: string;
}
const EXPIRED = -3;
const PAY_FAILED = 100009;
/** How often an expired login is renewed. */
const LOGINS = 3;

export class PALPay_Ksong extends PALPay {
  override payForGame(request: PayRequest): void {
    if (device.ins.isIOS() || device.ins.isMac()) void this.iosOsPay(request);
    else void this.androidOsPay(request);
  }

  override async getPayOrder(goods: number): Promise<OrderList<Order> | null> {
    const reply = await httpSend.getOrderForKsong(goods, user.session);
    log.info('ksong get order: ', reply.code, reply.dt.status);
    if (reply.code !== SUCCESS) return null;
    const order = orderListOf<Order>(reply);
    if (order?.[0] === 0 && order[2]?.sn) return order;
    if (order?.[0] !== EXPIRED) return refused(order?.[1], 'ksong订单订单异常');
    await logInAgain();
    toast.show(order[1] || '订单异常');
    return null;
  }

  override androidOsPay(request: PayRequest): Promise<void> {
    return this.commonDeal(request, false);
  }
  override async iosOsPay(request: PayRequest): Promise<void> {
    if (maySell(true)) await this.commonDeal(request, true);
  }

  async commonDeal({ shopId, use, success, fail }: PayRequest, isApple: boolean): Promise<void> {
    const [, , order] = (await this.getPayOrder(shopId)) ?? [];
    if (!order) return;
    const { kgorder } = order;
    const own = { kgorder, callbackType: 0, productId: '', offerIdForTME: '' };
    const bought = { ...deliveryOf(shopId, order.sn, order.amount), ...own };
    if (Number(order.isenough) === 1) {
      success(bought);
      return;
    }
    const { app: appId, offer } = hostAccounts.karaoke;
    const productId = isApple ? order.product : String(shopId);
    const offerIdForTME = isApple ? offer.ios : offer.android;
    try {
      await thirdPartyGame.account.pay({
        pf: kgorder,
        productId,
        appId,
        saveValue: Math.trunc(10 * use),
        rmbPrice: Math.trunc(100 * use),
        extra: JSON.stringify({ app_id: appId, order_id: kgorder }),
        currencyId: 1000,
        offerIdForTME,
        goodsId: order.kgGoodsId,
        desc: order.goodsName,
        positionId: order.positionId,
      });
    } catch (error) {
      fail?.(error);
      void ErrorReport.sendErrorDot({ portType: 1, moduleType: 2, errCode: PAY_FAILED, otherData: String(error) });
      return;
    }
    toast.show('支付成功');
    success({ ...bought, callbackType: 1, productId, offerIdForTME });
  }
}

async function logInAgain(): Promise<void> {
  for (let attempt = 0; attempt < LOGINS; attempt++) {
    const { code } = await login.ins.thirdLogin(true);
    if (code === '400') continue;
    await login.ins.phpLogin({ connect: 1 });
    return;
  }
}
