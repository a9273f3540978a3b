import * as guard from '../base/utils/guard.ts';
import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALSystemInfo_HuaweiRuntime, PALSystemInfo_OppoRuntime } from './impls/runtime/runtime-sysInfo.ts';
import { PALSystemInfo_WebDeveloper } from './impls/web-developer/web-developer-sysInfo.ts';
import { PALSystemInfo_QQGame, PALSystemInfo_WechatGame } from './impls/wechat/wechat-sysInfo.ts';
import { PALSystemInfo } from './sysInfo-base.ts';

class SystemInfoEntry extends SdkEntryStandard<PALSystemInfo> {
  createReadyIns(): PALSystemInfo {
    return this.first(
      [guard.isWechatGame, PALSystemInfo_WechatGame],
      [guard.isQQGame, PALSystemInfo_QQGame],
      [guard.isOppoRuntime, PALSystemInfo_OppoRuntime],
      [guard.isHuaweiRuntime, PALSystemInfo_HuaweiRuntime],
      [guard.isWebDeveloper, PALSystemInfo_WebDeveloper],
    );
  }
  createBaseIns(): PALSystemInfo {
    return new PALSystemInfo();
  }
  initAndroid(): PALSystemInfo {
    return new PALSystemInfo();
  }
}
export const systemInfo = new SystemInfoEntry();
