import { user } from '#client/core/data/WxUserData.ts';
import { logger } from '#engine/log.ts';
import { httpSend } from '../../../../../net/http/HttpSend.ts';
import { deliveryOf, PALPay, type PayRequest } from '../../pay-base.ts';
import { orderOf } from '../order.ts';

const log = logger('payment');

interface Order extends Record<'appId' | 'session' | 'cpOrderId' | 'cpUserInfo' | 'displayName' | 'signature', string> {
  sn: string;
  amount: number | string;
  appAccountId: number | string;
  feeValue: number | string;
}

export class PALPay_XiaomiRuntime extends PALPay {
  override async getPayOrder(goods: number): Promise<Order | null> {
    return orderOf<Order>(await httpSend.getOrderForApp(goods, '', user.token));
  }

  override payForGame(request: PayRequest): void {
    void this.androidOsPay(request);
  }

  override async androidOsPay({ shopId, success, fail, complete }: PayRequest): Promise<void> {
    const order = await this.getPayOrder(shopId);
    if (!order) return;
    const { appId, session, cpOrderId, cpUserInfo, displayName, signature: sign } = order;
    const numbers = { appAccountId: Number(order.appAccountId), feeValue: Number(order.feeValue) };
    qg.pay({
      orderInfo: { appId, session, cpOrderId, cpUserInfo, displayName, sign, ...numbers },
      success: () => success(deliveryOf(shopId, order.sn, Number(order.amount))),
      fail: (error: unknown) => {
        log.info('xiaomiruntime paysdk fail:', error);
        fail?.();
      },
      complete: () => complete?.(),
    });
  }
}
