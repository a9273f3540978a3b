import { isWebDeveloper } from '../../base/utils/guard.ts';
import { SdkEntryStandard } from '../../base/utils/standard-entry.ts';
import { PALBannerAd } from './banner-base.ts';
import { PALBannerAd_WebDeveloper } from './impls/web-developer/web-developer-banner.ts';

class BannerEntry extends SdkEntryStandard<PALBannerAd> {
  createReadyIns(): PALBannerAd {
    return isWebDeveloper() ? new PALBannerAd_WebDeveloper() : new PALBannerAd();
  }
  createBaseIns(): PALBannerAd {
    return new PALBannerAd();
  }
  initAndroid(): PALBannerAd {
    return new PALBannerAd();
  }
}
export const bannerAd = new BannerEntry();
