import { isWebDeveloper } from '../base/utils/guard.ts';
import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALDevice_WebDeveloper } from './impls/web-developer/web-developer-device.ts';
import { PALDevice } from './device-base.ts';

class DeviceEntry extends SdkEntryStandard<PALDevice> {
  createReadyIns(): PALDevice {
    return isWebDeveloper() ? new PALDevice_WebDeveloper() : new PALDevice();
  }
  createBaseIns(): PALDevice {
    return new PALDevice();
  }
  initAndroid(): PALDevice {
    return new PALDevice();
  }
}
export const device = new DeviceEntry();
