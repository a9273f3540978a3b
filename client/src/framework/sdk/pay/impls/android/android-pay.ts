import { toast } from '#client/framework/toast/toast-module.ts';
import { purchase } from '#client/src/framework/sdk/pay/paid.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { httpSend } from '../../../../../net/http/HttpSend.ts';
import { PALPay, type PayRequest } from '../../pay-base.ts';

export interface AppOrder {
  sn: string;
  /** Yuan. */
  amount: number | string;
  goodsName: string;
  goodsDesc: string;
  vivoSignature?: string;
}
const MADE = 1;

/** The base of native payments. Vendors differ in the last step. The bridge reports the result. */
export abstract class AndroidPay extends PALPay {
  protected abstract callVendor(order: AppOrder, request: PayRequest): void;
  protected onRefused(_status: number): void {}

  override async getPayOrder(goods: number): Promise<AppOrder | null> {
    const { code, dt } = await httpSend.getOrderForApp(goods);
    if (code !== SUCCESS) toast.show('网络异常,请重试');
    else if (dt.status === MADE && dt.res) return dt.res;
    else {
      toast.show(dt.msg);
      this.onRefused(dt.status);
    }
    return null;
  }

  override payForGame(request: PayRequest): void {
    void this.androidOsPay(request);
  }

  override async androidOsPay(request: PayRequest): Promise<void> {
    const order = await this.getPayOrder(request.shopId);
    if (!order) return;
    purchase.onPaid = request.success;
    this.callVendor(order, request);
  }
}
