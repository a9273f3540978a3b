import { isWebDeveloper } from '../base/utils/guard.ts';
import { type Hosts, SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALApplication } from './app-base.ts';
import { PALApplication_WebDeveloper } from './impls/web-developer/web-developer-app.ts';

class ApplicationEntry extends SdkEntryStandard<PALApplication> {
  override hosts: Hosts<PALApplication> = [[isWebDeveloper, PALApplication_WebDeveloper]];

  createBaseIns(): PALApplication {
    return new PALApplication();
  }
}
export const application = new ApplicationEntry();
