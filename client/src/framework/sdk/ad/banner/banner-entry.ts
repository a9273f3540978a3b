import { SdkEntryStandard } from '../../base/utils/standard-entry.ts';
import { PALBannerAd } from './banner-base.ts';

class BannerEntry extends SdkEntryStandard<PALBannerAd> {
  createReadyIns(): PALBannerAd {
    return new PALBannerAd();
  }
  createBaseIns(): PALBannerAd {
    return new PALBannerAd();
  }
  initAndroid(): PALBannerAd {
    return new PALBannerAd();
  }
}
export const bannerAd = new BannerEntry();
