import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALSystemInfo } from './sysInfo-base.ts';

class SystemInfoEntry extends SdkEntryStandard<PALSystemInfo> {
  createReadyIns(): PALSystemInfo {
    return new PALSystemInfo();
  }
  createBaseIns(): PALSystemInfo {
    return new PALSystemInfo();
  }
  initAndroid(): PALSystemInfo {
    return new PALSystemInfo();
  }
}
export const systemInfo = new SystemInfoEntry();
