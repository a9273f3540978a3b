import * as guard from '../../base/utils/guard.ts';
import { SdkEntryStandard } from '../../base/utils/standard-entry.ts';
import {
  PALVideoAd_HuaweiAndroid,
  PALVideoAd_IOS,
  PALVideoAd_OppoAndroid,
  PALVideoAd_TovrakAndroid,
  PALVideoAd_VivoAndroid,
  PALVideoAd_XiaomiAndroid,
} from './impls/android/android-video.ts';
import { PALVideoAd_WebKsong } from './impls/ksong/ksong-video.ts';
import {
  PALVideoAd_HuaweiRuntime,
  PALVideoAd_OppoRuntime,
  PALVideoAd_QQGame,
  PALVideoAd_WechatGame,
} from './impls/mini-game/host-video.ts';
import { PALVideoAd_WebDeveloper } from './impls/web-developer/web-developer-video.ts';
import { PALVideoAd } from './video-base.ts';

class VideoEntry extends SdkEntryStandard<PALVideoAd> {
  createReadyIns(): PALVideoAd {
    if (guard.isAndroid()) return this.initAndroid();
    return this.first(
      [guard.isWechatGame, PALVideoAd_WechatGame],
      [guard.isQQGame, PALVideoAd_QQGame],
      [guard.isIOS, PALVideoAd_IOS],
      [guard.isHuaweiRuntime, PALVideoAd_HuaweiRuntime],
      [guard.isOppoRuntime, PALVideoAd_OppoRuntime],
      [guard.isWebDeveloper, PALVideoAd_WebDeveloper],
      [guard.isWebKsong, PALVideoAd_WebKsong],
    );
  }
  createBaseIns(): PALVideoAd {
    return new PALVideoAd();
  }
  initAndroid(): PALVideoAd {
    return this.first(
      [guard.isVivoAndroid, PALVideoAd_VivoAndroid],
      [guard.isOppoAndroid, PALVideoAd_OppoAndroid],
      [guard.isXiaomiAndroid, PALVideoAd_XiaomiAndroid],
      [guard.isHuaweiAndroid, PALVideoAd_HuaweiAndroid],
      [guard.isTovrakAndroid, PALVideoAd_TovrakAndroid],
    );
  }
}
export const videoAd = new VideoEntry();
