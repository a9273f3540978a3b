import { user } from '#client/core/data/WxUserData.ts';
import { httpSend } from '../../../../../net/http/HttpSend.ts';
import { deliveryOf, PALPay, type PayRequest } from '../../pay-base.ts';
import { orderOf } from '../order.ts';

declare global {
  /** The payment function of the QQ page. */
  var qqGamePay: ((options: object) => void) | undefined;
}

interface Order {
  sn: string;
  amount: number;
  isenough?: number;
}
const DONE = 1;
/** The page closes its window shortly before it reports a payment. */
const CLOSE_DELAY_MS = 500;

export class PALPay_WebQQGame extends PALPay {
  override async getPayOrder(goods: number): Promise<Order | null> {
    const { token, openkey } = user;
    const reply = await httpSend.getOrderForApp(goods, '', token, openkey);
    return orderOf(reply, '网络异常，请重试', '获取订单异常，请重试');
  }

  override payForGame(request: PayRequest): void {
    void this.androidOsPay(request);
  }

  override async androidOsPay({ shopId, success, fail }: PayRequest): Promise<void> {
    const order = await this.getPayOrder(shopId);
    if (!order) return;
    const bought = deliveryOf(shopId, order.sn, order.amount);
    if (Number(order.isenough) === 1) {
      success(bought);
      return;
    }
    let isPaid = false;
    globalThis.qqGamePay?.({
      config: { pf: user.pf, zoneid: '1', n: 10 * order.amount },
      success(result: unknown) {
        if (Number(result) !== DONE) return;
        isPaid = true;
        success(bought);
      },
      close(result: unknown) {
        if (Number(result) === DONE) setTimeout(() => !isPaid && fail?.(result), CLOSE_DELAY_MS);
      },
    });
  }
}
