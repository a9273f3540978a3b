import * as guard from '../base/utils/guard.ts';
import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALFunc } from './func-base.ts';
import { PALFunc_IOS } from './impls/android/android-func.ts';
import { PALFunc_HuaweiRuntime } from './impls/runtime/runtime-func.ts';
import { PALFunc_Web } from './impls/web/web-func.ts';
import { PALFunc_QQGame, PALFunc_WechatGame } from './impls/wechat/wechat-func.ts';

class FuncEntry extends SdkEntryStandard<PALFunc> {
  createReadyIns(): PALFunc {
    return this.first(
      [guard.isWechatGame, PALFunc_WechatGame],
      [guard.isQQGame, PALFunc_QQGame],
      [guard.isHuaweiRuntime, PALFunc_HuaweiRuntime],
      [guard.isOppoRuntime, PALFunc_HuaweiRuntime],
      [guard.isIOS, PALFunc_IOS],
      [guard.isBrowser, PALFunc_Web],
    );
  }
  createBaseIns(): PALFunc {
    return new PALFunc();
  }
  initAndroid(): PALFunc {
    return new PALFunc();
  }
}
export const func = new FuncEntry();
