import { SdkEntryStandard } from '../../base/utils/standard-entry.ts';
import { isWebDeveloper } from '../../base/utils/guard.ts';
import { PALVideoAd_WebDeveloper } from './impls/web-developer/web-developer-video.ts';
import { PALVideoAd } from './video-base.ts';

class VideoEntry extends SdkEntryStandard<PALVideoAd> {
  createReadyIns(): PALVideoAd {
    return isWebDeveloper() ? new PALVideoAd_WebDeveloper() : new PALVideoAd();
  }
  createBaseIns(): PALVideoAd {
    return new PALVideoAd();
  }
  initAndroid(): PALVideoAd {
    return new PALVideoAd();
  }
}
export const videoAd = new VideoEntry();
