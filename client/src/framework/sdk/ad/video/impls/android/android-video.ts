// Videos of native apps. The bridge reports the result.

import { user } from '#client/core/data/WxUserData.ts';
import { android, ios } from '../../../../../app/shell.ts';
import { isOppoShopAndroid, isVivoShopAndroid } from '../../../../base/utils/guard.ts';
import { hostAccounts } from '../../../../hosts/accounts.ts';
import { SdkUtil } from '../../../../SdkUtil.ts';
import { nextProvider } from '../../../providers.ts';
import { VideoAd } from '../../video-base.ts';
import { mayWatch, tellNoAd, videoServiceOf, waitForAd } from '../video-common.ts';

/** The next provider for which there is an ad unit, with its id. */
function turn(ids: readonly string[]): readonly [id: string, provider: number] {
  for (let i = 0; i < user.videoAdConfig.length; i++) {
    const provider = user.videoAdConfig[user.videoAdIndex] ?? 0;
    user.videoAdIndex = nextProvider(user.videoAdConfig, user.videoAdIndex);
    const id = ids[provider];
    if (id === undefined) continue;
    user.videoAdType = provider;
    return [id, provider];
  }
  user.videoAdType = 0;
  return [ids[0] ?? '', 0];
}

export class VideoAd_Android extends VideoAd {
  override show(): void {
    if (!mayWatch()) return;
    SdkUtil.rVideoAdvertShowCb?.();
    // A video that starts after the timeout still gives its reward.
    SdkUtil.rVideoAdvertShowCb = waitForAd(tellNoAd);
    SdkUtil.rVideoAdvertCb = this.outListener.onFinish ?? null;
    this.callNative();
  }

  protected callNative(): void {
    const { adId } = this;
    if (this.isTurnPlay) {
      const [id, provider] = turn(adId as readonly string[]);
      android.call('util/AdManager', 'showRewardVideo', id, String(provider + 1));
    } else android.call('util/AdManager', 'showRewardVideo', String(adId));
  }
}

class VideoAd_Tovrak extends VideoAd_Android {
  override get isTurnPlay(): boolean {
    return true;
  }
}

class VideoAd_IOS extends VideoAd_Android {
  protected override callNative(): void {
    const [id, provider] = turn(this.adId as readonly string[]);
    ios('iOSBridge', 'showVideoAd:setType:', id, String(provider + 1));
  }
}

const { android: units } = hostAccounts;
export const PALVideoAd_VivoAndroid = videoServiceOf(
  () => ({ normal: (isVivoShopAndroid() ? units.vivo.shop : units.vivo.ad).video }),
  VideoAd_Android,
);
export const PALVideoAd_OppoAndroid = videoServiceOf(
  () => ({ normal: (isOppoShopAndroid() ? units.oppo.shop : units.oppo.ad).video }),
  VideoAd_Android,
);
export const PALVideoAd_XiaomiAndroid = videoServiceOf(() => ({ normal: units.xiaomi.video }), VideoAd_Android);
export const PALVideoAd_HuaweiAndroid = videoServiceOf(() => ({ normal: units.huawei.video }), VideoAd_Android);
export const PALVideoAd_TovrakAndroid = videoServiceOf(() => ({ normal: units.tovrak.video }), VideoAd_Tovrak);
export const PALVideoAd_IOS = videoServiceOf(() => ({ normal: hostAccounts.ios.video }), VideoAd_IOS);
