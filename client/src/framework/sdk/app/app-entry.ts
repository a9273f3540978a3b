import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALApplication } from './app-base.ts';

class ApplicationEntry extends SdkEntryStandard<PALApplication> {
  createReadyIns(): PALApplication {
    return new PALApplication();
  }
  createBaseIns(): PALApplication {
    return new PALApplication();
  }
  initAndroid(): PALApplication {
    return new PALApplication();
  }
}
export const application = new ApplicationEntry();
