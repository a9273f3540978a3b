import * as guard from '../../base/utils/guard.ts';
import { SdkEntryStandard } from '../../base/utils/standard-entry.ts';
import { PALBannerAd } from './banner-base.ts';
import {
  PALBannerAd_Huawei,
  PALBannerAd_IOS,
  PALBannerAd_Oppo,
  PALBannerAd_Tovrak,
  PALBannerAd_Vivo,
  PALBannerAd_Xiaomi,
} from './impls/android/android-banner.ts';
import {
  PALBannerAd_HuaweiRuntime,
  PALBannerAd_OppoRuntime,
  PALBannerAd_QQGame,
  PALBannerAd_WechatGame,
} from './impls/mini-game/host-banner.ts';
import { PALBannerAd_WebDeveloper } from './impls/web-developer/web-developer-banner.ts';

class BannerEntry extends SdkEntryStandard<PALBannerAd> {
  createReadyIns(): PALBannerAd {
    if (guard.isAndroid()) return this.initAndroid();
    return this.first(
      [guard.isWechatGame, PALBannerAd_WechatGame],
      [guard.isQQGame, PALBannerAd_QQGame],
      [guard.isIOS, PALBannerAd_IOS],
      [guard.isHuaweiRuntime, PALBannerAd_HuaweiRuntime],
      [guard.isOppoRuntime, PALBannerAd_OppoRuntime],
      [guard.isWebDeveloper, PALBannerAd_WebDeveloper],
    );
  }
  createBaseIns(): PALBannerAd {
    return new PALBannerAd();
  }
  initAndroid(): PALBannerAd {
    return this.first(
      [guard.isVivoAndroid, PALBannerAd_Vivo],
      [guard.isOppoAndroid, PALBannerAd_Oppo],
      [guard.isXiaomiAndroid, PALBannerAd_Xiaomi],
      [guard.isHuaweiAndroid, PALBannerAd_Huawei],
      [guard.isTovrakAndroid, PALBannerAd_Tovrak],
    );
  }
}
export const bannerAd = new BannerEntry();
