import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { isWebDeveloper } from '../base/utils/guard.ts';
import { PALShare_WebDeveloper } from './impls/web-developer/web-developer-share.ts';
import { PALShare } from './share-base.ts';

class ShareEntry extends SdkEntryStandard<PALShare> {
  createReadyIns(): PALShare {
    return isWebDeveloper() ? new PALShare_WebDeveloper() : new PALShare();
  }
  createBaseIns(): PALShare {
    return new PALShare();
  }
  initAndroid(): PALShare {
    return new PALShare();
  }
}
export const share = new ShareEntry();
