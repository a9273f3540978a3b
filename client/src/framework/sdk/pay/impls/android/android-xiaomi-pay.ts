import { user } from '#client/core/data/WxUserData.ts';
import { tipsUI } from '../../../../../common/mod/TipsDialog.ts';
import { android } from '../../../../app/shell.ts';
import type { PayRequest } from '../../pay-base.ts';
import { payRestrictionsByAge } from '../order.ts';
import { AndroidPay, type AppOrder } from './android-pay.ts';

const DIAMONDS_A_YUAN = 10;

export class PALPay_XiaomiAndroid extends AndroidPay {
  protected callVendor({ sn, amount }: AppOrder, { shopId }: PayRequest): void {
    const order = [String(sn), `${user.uid}_${shopId}`] as const;
    android.call('thirdSdk/MiappPayActivity', 'ClickPay', ...order, Math.trunc(Number(amount)));
  }

  /** Here all goods are paid with diamonds. */
  override async androidOsPay(request: PayRequest): Promise<void> {
    const { use, buyText, isShowTips } = request;
    if (!isShowTips) return super.androidOsPay(request);
    const question = `是否支付【${use}元】购买【${DIAMONDS_A_YUAN * use}钻石】?`;
    tipsUI.ask(`${question}购买成功后将会为你自动兑换【${buyText}】`, () => void super.androidOsPay(request));
  }

  override payRestrictions(amount: number): Promise<boolean> {
    return payRestrictionsByAge(amount);
  }
}
