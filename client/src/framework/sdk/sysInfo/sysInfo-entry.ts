import { isWebDeveloper } from '../base/utils/guard.ts';
import { type Hosts, SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALSystemInfo_WebDeveloper } from './impls/web-developer/web-developer-sysInfo.ts';
import { PALSystemInfo } from './sysInfo-base.ts';

class SystemInfoEntry extends SdkEntryStandard<PALSystemInfo> {
  override hosts: Hosts<PALSystemInfo> = [[isWebDeveloper, PALSystemInfo_WebDeveloper]];

  createBaseIns(): PALSystemInfo {
    return new PALSystemInfo();
  }
}
export const systemInfo = new SystemInfoEntry();
