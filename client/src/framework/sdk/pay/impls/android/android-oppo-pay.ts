import { android } from '../../../../app/shell.ts';
import { AndroidPay, type AppOrder } from './android-pay.ts';

export class PALPay_OppoAndroid extends AndroidPay {
  protected callVendor({ sn, amount, goodsName, goodsDesc }: AppOrder): void {
    android.call('thirdSdk/OppoPay', 'pay', String(sn), String(amount), goodsName, goodsDesc, 1);
  }
}
