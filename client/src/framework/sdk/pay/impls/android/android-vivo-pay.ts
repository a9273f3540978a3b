import { game } from '#client/core/data/GameData.ts';
import { ServerType } from '#client/core/data/ServerType.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { httpSend } from '../../../../../net/http/HttpSend.ts';
import { android } from '../../../../app/shell.ts';
import { ErrorReport } from '../../../../report/ErrorReport.ts';
import { ChannelType } from '../../../base/enums/type.ts';
import { hostSites } from '../../../hosts/accounts.ts';
import { mayPay } from '../order.ts';
import { AndroidPay, type AppOrder } from './android-pay.ts';

const ADULT = 18;
const NOTIFY = '/lumo58/pay/notify_vivo_ddznew.php';
const NOTIFY_AD = '/lumo58/pay/notify_vivo_viz_ad.php';

/** The address to which the vendor reports the payment. */
function notifyAddress(): string {
  const host = game.SERVERTYPE === ServerType.WX_TEST ? hostSites.test : hostSites.live;
  return `https://${host}${game.PFID === ChannelType.VivoAd ? NOTIFY_AD : NOTIFY}`;
}

export class PALPay_VivoAndroid extends AndroidPay {
  protected callVendor({ sn, amount, goodsName, goodsDesc, vivoSignature = '' }: AppOrder): void {
    // In fen.
    const order = [String(sn), 'tovrak_vivo_pay', notifyAddress(), `${amount}00`, goodsName, goodsDesc, vivoSignature];
    android.call('thirdSdk/VivoApi', 'pay', 0, ...order);
  }

  protected override onRefused(errCode: number): void {
    const { vivoAd, vivo } = ErrorReport.origin;
    const payOrigin = game.PFID === ChannelType.VivoShop ? vivoAd : vivo;
    void ErrorReport.sendErrorDot({ portType: 2, moduleType: 2, errCode, payOrigin });
  }

  override async payRestrictions(amount: number): Promise<boolean> {
    return user.otime > ADULT || mayPay(() => httpSend.payLimitAge(amount));
  }
}
