import { purchase } from '#client/src/framework/sdk/pay/paid.ts';
import { android } from '../../../../app/shell.ts';
import type { PayRequest } from '../../pay-base.ts';
import { payRestrictionsByAge } from '../order.ts';
import { AndroidPay, type AppOrder } from './android-pay.ts';

export class PALPay_HuaweiAndroid extends AndroidPay {
  protected callVendor({ sn }: AppOrder, { shopId }: PayRequest): void {
    android.call('thirdSdk/IAPManager', 'huaweiPay', String(shopId), String(sn));
  }
  override payRestrictions(amount: number): Promise<boolean> {
    return payRestrictionsByAge(amount);
  }
  /** The shell reports each purchase that the store still holds. */
  override queryPurchases(callback: () => void): void {
    purchase.onPaid = callback;
    android.activity('appQueryPurchases');
  }
}
