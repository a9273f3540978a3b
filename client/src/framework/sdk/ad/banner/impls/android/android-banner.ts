// Banners of native apps. The shell reports whether a banner is visible.

import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { android, ios } from '../../../../../app/shell.ts';
import { ChannelType } from '../../../../base/enums/type.ts';
import { isVivoShopAndroid } from '../../../../base/utils/guard.ts';
import { hostAccounts } from '../../../../hosts/accounts.ts';
import { SdkUtil } from '../../../../SdkUtil.ts';
import { nextProvider } from '../../../providers.ts';
import { BannderIdConfigBase, BannerAd, PALBannerAd } from '../../banner-base.ts';

const IOS_SECOND_APP = 799;

const providerNumber = (): number => (user.bannerAdConfig[user.bannerAdIndex] ?? 0) + 1;

export class BannerAd_Android extends BannerAd {
  override showAd(): void {
    if (this.state === 'loading') {
      this.processLog('banner is loading, wait for ready');
      return;
    }
    this.state = 'loading';
    SdkUtil.bannerCanShowCb = {
      ok: () => this.answered(true),
      no: () => this.answered(false),
    };
    this.callNativeSdk(true);
  }

  /** Only the first reply counts. Later ones are about a new ad in the same banner. */
  private answered(isShown: boolean): void {
    SdkUtil.bannerCanShowCb = { ok: null, no: null };
    this.processLog(isShown ? 'banner show success' : 'banner show failed');
    this.outListener.onShow?.(isShown ? this : null);
    if (!isShown) this.reset();
  }

  override hideAd(): void {
    this.callNativeSdk(false);
    this.reset();
  }

  override reset(): void {
    this.state = 'none';
    if (this.checkCurrentDisplayIsSelf()) BannerAd.currentDisplayedAd = null;
    this.inListener = {};
    this.outListener = {};
    SdkUtil.bannerCanShowCb = { ok: null, no: null };
  }

  /** Switches to the next provider. */
  changeBannerIndex(): void {
    user.bannerAdIndex = nextProvider(user.bannerAdConfig, user.bannerAdIndex);
  }

  callNativeSdk(isShown: boolean): void {
    const method = isShown ? 'showBanner' : 'hideBanner';
    android.call('util/AdManager', method, String(this.adId), String(this.intervalTimes), '', providerNumber());
  }
}

export class BannerAd_IOS extends BannerAd_Android {
  override callNativeSdk(isShown: boolean): void {
    const { PFID } = game;
    if (!isShown) {
      ios('iOSBridge', 'hideBanner');
      return;
    }
    const kind = PFID === IOS_SECOND_APP ? 1 : providerNumber();
    if (PFID === ChannelType.Ios || PFID === IOS_SECOND_APP)
      ios('iOSBridge', 'showBanner:setType:', String(this.adId), String(kind));
    this.changeBannerIndex();
  }
}

export class PALBannerAd_Android extends PALBannerAd {
  protected unit(): string | string[] {
    return '';
  }
  override createAdCfg(): BannderIdConfigBase {
    return Object.assign(new BannderIdConfigBase(), { normal: this.unit() });
  }
  override createAd(key: string): BannerAd {
    return new BannerAd_Android(this.getIdFormKeyWithSafe(key), PALBannerAd.intervalsTimes);
  }
}
export class PALBannerAd_Vivo extends PALBannerAd_Android {
  protected override unit(): string {
    const { shop, ad } = hostAccounts.android.vivo;
    return (isVivoShopAndroid() ? shop : ad).banner;
  }
}
/** The banners of both vendors use the same account. */
export class PALBannerAd_Oppo extends PALBannerAd_Android {
  protected override unit(): string {
    const { shop, ad } = hostAccounts.android.vivo;
    return (game.PFID === ChannelType.OppoShop ? shop : ad).banner;
  }
}
export class PALBannerAd_Xiaomi extends PALBannerAd_Android {
  protected override unit(): string {
    return hostAccounts.android.xiaomi.banner;
  }
}
export class PALBannerAd_Huawei extends PALBannerAd_Android {
  protected override unit(): string {
    return hostAccounts.android.huawei.banner;
  }
}
export class PALBannerAd_Tovrak extends PALBannerAd_Android {
  protected override unit(): string {
    return hostAccounts.android.tovrak.banner;
  }
}
export class PALBannerAd_IOS extends PALBannerAd_Android {
  protected override unit(): string[] {
    return hostAccounts.ios.banner;
  }
  override createAd(key: string): BannerAd {
    return new BannerAd_IOS(this.getIdFormKeyWithSafe(key), PALBannerAd.intervalsTimes);
  }
}
