import { isWebDeveloper } from '../../base/utils/guard.ts';
import { type Hosts, SdkEntryStandard } from '../../base/utils/standard-entry.ts';
import { PALBannerAd } from './banner-base.ts';
import { PALBannerAd_WebDeveloper } from './impls/web-developer/web-developer-banner.ts';

class BannerEntry extends SdkEntryStandard<PALBannerAd> {
  override hosts: Hosts<PALBannerAd> = [[isWebDeveloper, PALBannerAd_WebDeveloper]];

  createBaseIns(): PALBannerAd {
    return new PALBannerAd();
  }
}
export const bannerAd = new BannerEntry();
