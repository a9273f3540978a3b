import * as guard from '../base/utils/guard.ts';
import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALDevice } from './device-base.ts';
import { PALDevice_IOS } from './impls/ios/ios-device.ts';
import { PALDevice_WebKsong } from './impls/ksong/ksong-device.ts';
import { PALDevice_HuaweiRuntime } from './impls/runtime/runtime-device.ts';
import { PALDevice_WebDeveloper } from './impls/web-developer/web-developer-device.ts';
import { PALDevice_WechatGame } from './impls/wechat/wechat-device.ts';

class DeviceEntry extends SdkEntryStandard<PALDevice> {
  createReadyIns(): PALDevice {
    return this.first(
      [guard.isWechatGame, PALDevice_WechatGame],
      [guard.isQQGame, PALDevice_WechatGame],
      [guard.isHuaweiRuntime, PALDevice_HuaweiRuntime],
      [guard.isOppoRuntime, PALDevice_HuaweiRuntime],
      [guard.isWebKsong, PALDevice_WebKsong],
      [guard.isIOS, PALDevice_IOS],
      [guard.isWebDeveloper, PALDevice_WebDeveloper],
    );
  }
  createBaseIns(): PALDevice {
    return new PALDevice();
  }
  initAndroid(): PALDevice {
    return new PALDevice();
  }
}
export const device = new DeviceEntry();
