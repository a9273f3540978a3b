import * as guard from '../base/utils/guard.ts';
import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALLogin_HuaweiAndroid } from './impls/android/android-huawei-login.ts';
import { PALLogin_Andorid } from './impls/android/android-login.ts';
import { PALLogin_OppoAndroid } from './impls/android/android-oppo-login.ts';
import { PALLogin_TovrakAndroid } from './impls/android/android-tovrak-login.ts';
import { PALLogin_VivoAndroid } from './impls/android/android-vivo-login.ts';
import { PALLogin_XiaomiAndroid } from './impls/android/android-xiaomi-login.ts';
import { PALLogin_IOS } from './impls/ios/ios-login.ts';
import { PALLogin_Ksong } from './impls/ksong/ksong-login.ts';
import { PALLogin_HuaweiRuntime, PALLogin_OppoRuntime, PALLogin_XiaomiRuntime } from './impls/runtime/runtime-login.ts';
import { PALLogin_WebDeveloper } from './impls/web-developer/web-developer-login.ts';
import { PALLogin_WebQQGame } from './impls/web-qq/web-qq-login.ts';
import { PALLogin_WechatGame } from './impls/wechat/wechat-login.ts';
import { PALLogin } from './login-base.ts';

class LoginEntry extends SdkEntryStandard<PALLogin> {
  createReadyIns(): PALLogin {
    if (guard.isAndroid()) return this.initAndroid();
    return this.first(
      [guard.isWechatGame, PALLogin_WechatGame],
      [guard.isQQGame, PALLogin_WechatGame],
      [guard.isWebDeveloper, PALLogin_WebDeveloper],
      [guard.isWebKsong, PALLogin_Ksong],
      [guard.isWebQQGame, PALLogin_WebQQGame],
      [guard.isIOS, PALLogin_IOS],
      [guard.isOppoRuntime, PALLogin_OppoRuntime],
      [guard.isHuaweiRuntime, PALLogin_HuaweiRuntime],
      [guard.isXiaomiRuntime, PALLogin_XiaomiRuntime],
    );
  }
  createBaseIns(): PALLogin {
    return new PALLogin();
  }
  initAndroid(): PALLogin {
    return this.first(
      [guard.isVivoAndroid, PALLogin_VivoAndroid],
      [guard.isOppoAndroid, PALLogin_OppoAndroid],
      [guard.isXiaomiAndroid, PALLogin_XiaomiAndroid],
      [guard.isHuaweiAndroid, PALLogin_HuaweiAndroid],
      [guard.isTovrakAndroid, PALLogin_TovrakAndroid],
      [guard.isAndroid, PALLogin_Andorid],
    );
  }
}
export const login = new LoginEntry();
