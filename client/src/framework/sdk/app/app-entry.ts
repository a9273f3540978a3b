import * as guard from '../base/utils/guard.ts';
import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALApplication } from './app-base.ts';
import { PALApplication_Android, PALApplication_IOS } from './impls/android/android-app.ts';
import { PALApplication_WebKsong } from './impls/ksong/ksong-app.ts';
import { PALApplication_HuaweiRuntime, PALApplication_OppoRuntime } from './impls/runtime/runtime-app.ts';
import { PALApplication_WebDeveloper } from './impls/web-developer/web-developer-app.ts';
import { PALApplication_QQGame, PALApplication_WechatGame } from './impls/wechat/wechat-app.ts';

class ApplicationEntry extends SdkEntryStandard<PALApplication> {
  createReadyIns(): PALApplication {
    if (guard.isAndroid()) return this.initAndroid();
    return this.first(
      [guard.isWechatGame, PALApplication_WechatGame],
      [guard.isIOS, PALApplication_IOS],
      [guard.isQQGame, PALApplication_QQGame],
      [guard.isOppoRuntime, PALApplication_OppoRuntime],
      [guard.isHuaweiRuntime, PALApplication_HuaweiRuntime],
      [guard.isWebKsong, PALApplication_WebKsong],
      [guard.isWebDeveloper, PALApplication_WebDeveloper],
    );
  }
  createBaseIns(): PALApplication {
    return new PALApplication();
  }
  initAndroid(): PALApplication {
    return new PALApplication_Android();
  }
}
export const application = new ApplicationEntry();
