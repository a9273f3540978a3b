import { BannderIdConfigBase, BannerAd, PALBannerAd } from '../../banner-base.ts';

class NoBanner extends BannerAd {
  override show(): void {}
  override hideAd(): void {}
  override reset(): void {}
}

/** Browsers have no banners. */
export class PALBannerAd_WebDeveloper extends PALBannerAd {
  override createAdCfg(): BannderIdConfigBase {
    return new BannderIdConfigBase();
  }
  override createAd(key: string): BannerAd {
    return new NoBanner(this.getIdFormKeyWithSafe(key), PALBannerAd.intervalsTimes);
  }
}
