import { isWebDeveloper } from '../../base/utils/guard.ts';
import { type Hosts, SdkEntryStandard } from '../../base/utils/standard-entry.ts';
import { PALVideoAd_WebDeveloper } from './impls/web-developer/web-developer-video.ts';
import { PALVideoAd } from './video-base.ts';

class VideoEntry extends SdkEntryStandard<PALVideoAd> {
  override hosts: Hosts<PALVideoAd> = [[isWebDeveloper, PALVideoAd_WebDeveloper]];

  createBaseIns(): PALVideoAd {
    return new PALVideoAd();
  }
}
export const videoAd = new VideoEntry();
