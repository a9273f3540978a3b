import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALDevice } from './device-base.ts';

class DeviceEntry extends SdkEntryStandard<PALDevice> {
  createReadyIns(): PALDevice {
    return new PALDevice();
  }
  createBaseIns(): PALDevice {
    return new PALDevice();
  }
  initAndroid(): PALDevice {
    return new PALDevice();
  }
}
export const device = new DeviceEntry();
