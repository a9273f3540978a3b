import { toast } from '#client/framework/toast/toast-module.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { tipsUI } from '../../../../../common/mod/TipsDialog.ts';
import { httpSend } from '../../../../../net/http/HttpSend.ts';
import { deliveryOf, PALPay, type PayRequest } from '../../pay-base.ts';

interface Order {
  sn: string;
  /** Yuan. */
  amount: number;
  goodsName: string;
}

const MADE = 1;

/** No money is charged: the player confirms, and the server treats the order as paid. */
export class PALPay_WebDeveloper extends PALPay {
  override async getPayOrder(shopId: number): Promise<Order | null> {
    const { code, dt } = await waits.for(httpSend.getOrderForApp(shopId));
    if (code === SUCCESS && dt.status === MADE) return dt.res;
    toast.show(code === SUCCESS ? dt.msg : '网络异常,请重试');
    return null;
  }

  override payForGame(request: PayRequest): void {
    this.androidOsPay(request);
  }

  override androidOsPay(request: PayRequest): void {
    void this.ask(request);
  }

  private async ask({ shopId, buyText, success }: PayRequest): Promise<void> {
    const order = await this.getPayOrder(shopId);
    if (!order) return;
    const goods = order.goodsName || buyText;
    const question = goods ? `是否支付${order.amount}元购买${goods}？` : `是否支付${order.amount}元？`;
    tipsUI.ask(`${question}\n单机版不会真实扣款`, () => {
      success(deliveryOf(shopId, order.sn, order.amount));
    });
  }
}
