import { isWebDeveloper } from '../base/utils/guard.ts';
import { type Hosts, SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALDevice } from './device-base.ts';
import { PALDevice_WebDeveloper } from './impls/web-developer/web-developer-device.ts';

class DeviceEntry extends SdkEntryStandard<PALDevice> {
  override hosts: Hosts<PALDevice> = [[isWebDeveloper, PALDevice_WebDeveloper]];

  createBaseIns(): PALDevice {
    return new PALDevice();
  }
}
export const device = new DeviceEntry();
