import { isWebDeveloper } from '../base/utils/guard.ts';
import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALSystemInfo_WebDeveloper } from './impls/web-developer/web-developer-sysInfo.ts';
import { PALSystemInfo } from './sysInfo-base.ts';

class SystemInfoEntry extends SdkEntryStandard<PALSystemInfo> {
  createReadyIns(): PALSystemInfo {
    return isWebDeveloper() ? new PALSystemInfo_WebDeveloper() : new PALSystemInfo();
  }
  createBaseIns(): PALSystemInfo {
    return new PALSystemInfo();
  }
  initAndroid(): PALSystemInfo {
    return new PALSystemInfo();
  }
}
export const systemInfo = new SystemInfoEntry();
