import { isWebDeveloper } from '../base/utils/guard.ts';
import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALApplication_WebDeveloper } from './impls/web-developer/web-developer-app.ts';
import { PALApplication } from './app-base.ts';

class ApplicationEntry extends SdkEntryStandard<PALApplication> {
  createReadyIns(): PALApplication {
    return isWebDeveloper() ? new PALApplication_WebDeveloper() : new PALApplication();
  }
  createBaseIns(): PALApplication {
    return new PALApplication();
  }
  initAndroid(): PALApplication {
    return new PALApplication();
  }
}
export const application = new ApplicationEntry();
