import { isWebDeveloper } from '../base/utils/guard.ts';
import { type Hosts, SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALShare_WebDeveloper } from './impls/web-developer/web-developer-share.ts';
import { PALShare } from './share-base.ts';

class ShareEntry extends SdkEntryStandard<PALShare> {
  override hosts: Hosts<PALShare> = [[isWebDeveloper, PALShare_WebDeveloper]];

  createBaseIns(): PALShare {
    return new PALShare();
  }
}
export const share = new ShareEntry();
