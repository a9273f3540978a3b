import * as guard from '../base/utils/guard.ts';
import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALPay_HuaweiAndroid } from './impls/android/android-huawei-pay.ts';
import { PALPay_OppoAndroid } from './impls/android/android-oppo-pay.ts';
import { PALPay_TovrakAndroid } from './impls/android/android-tovrak-pay.ts';
import { PALPay_VivoAndroid } from './impls/android/android-vivo-pay.ts';
import { PALPay_XiaomiAndroid } from './impls/android/android-xiaomi-pay.ts';
import { PALPay_IOS } from './impls/ios/ios-pay.ts';
import { PALPay_Ksong } from './impls/ksong/ksong-pay.ts';
import { PALPay_QQGame } from './impls/qq/qq-pay.ts';
import { PALPay_HuaweiRuntime } from './impls/runtime/huawei-runtime-pay.ts';
import { PALPay_OppoRuntime } from './impls/runtime/oppo-runtime-pay.ts';
import { PALPay_XiaomiRuntime } from './impls/runtime/xiaomi-runtime-pay.ts';
import { PALPay_WebDeveloper } from './impls/web-developer/web-developer-pay.ts';
import { PALPay_WebQQGame } from './impls/web-qq/web-qq-pay.ts';
import { PALPay_WechatGame } from './impls/wechat/wechat-pay.ts';
import { PALPay } from './pay-base.ts';

class PayEntry extends SdkEntryStandard<PALPay> {
  createReadyIns(): PALPay {
    if (guard.isAndroid()) return this.initAndroid();
    return this.first(
      [guard.isWechatGame, PALPay_WechatGame],
      [guard.isQQGame, PALPay_QQGame],
      [guard.isWebKsong, PALPay_Ksong],
      [guard.isWebQQGame, PALPay_WebQQGame],
      [guard.isIOS, PALPay_IOS],
      [guard.isOppoRuntime, PALPay_OppoRuntime],
      [guard.isHuaweiRuntime, PALPay_HuaweiRuntime],
      [guard.isXiaomiRuntime, PALPay_XiaomiRuntime],
      [guard.isWebDeveloper, PALPay_WebDeveloper],
    );
  }
  createBaseIns(): PALPay {
    return new PALPay();
  }
  initAndroid(): PALPay {
    return this.first(
      [guard.isVivoAndroid, PALPay_VivoAndroid],
      [guard.isOppoAndroid, PALPay_OppoAndroid],
      [guard.isXiaomiAndroid, PALPay_XiaomiAndroid],
      [guard.isHuaweiAndroid, PALPay_HuaweiAndroid],
      [guard.isTovrakAndroid, PALPay_TovrakAndroid],
    );
  }
}
export const pay = new PayEntry();
