import { user } from '#client/core/data/WxUserData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { purchase } from '#client/src/framework/sdk/pay/paid.ts';
import { logger } from '#engine/log.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { httpSend } from '../../../../../net/http/HttpSend.ts';
import { android } from '../../../../app/shell.ts';
import { PALPay, type PayRequest } from '../../pay-base.ts';
import { askRealName } from '../ios/ios-pay.ts';
import { payRestrictionsByAge } from '../order.ts';

const log = logger('payment');

/** This call returns -1 on success, because it has no status. */
const MADE = -1;

/** The company's own channel, which pays through WeChat. */
export class PALPay_TovrakAndroid extends PALPay {
  override async getPayOrder(goods: number): Promise<{ prepay_id: string } | null> {
    const { code, dt } = await httpSend.getWxOrderForApp(goods);
    if (code !== SUCCESS) toast.show('网络异常,请重试');
    else if (dt.status === MADE) return dt as unknown as { prepay_id: string };
    else toast.show(dt.msg || '获取订单失败,请重试');
    return null;
  }

  override payForGame(request: PayRequest): void {
    void this.androidOsPay(request);
  }

  override async androidOsPay({ shopId, success }: PayRequest): Promise<void> {
    if (user.certification !== 1) {
      log.info('需要弹出实名认证弹窗');
      askRealName();
      return;
    }
    const order = await this.getPayOrder(shopId);
    if (!order) return;
    purchase.onPaid = success;
    android.call('thirdSdk/wechat/WeChat', 'pay', String(order.prepay_id), 1);
  }

  override payRestrictions(amount: number): Promise<boolean> {
    return payRestrictionsByAge(amount);
  }
}
