import { AdConfigBase, PALVideoAd, VideoAd } from '../../video-base.ts';

const VIDEO = 2;

/** There is no video, so the reward is given at once. */
class VideoAd_WebDeveloper extends VideoAd {
  override show(): void {
    this.outListener.onShow?.();
    this.outListener.onFinish?.(true, VIDEO);
  }
}

class AdConfig_WebDeveloper extends AdConfigBase {
  normal = 'developer-video';
}

export class PALVideoAd_WebDeveloper extends PALVideoAd {
  override createAdCfg(): AdConfigBase {
    return new AdConfig_WebDeveloper();
  }
  override createAd(key: string): VideoAd {
    return new VideoAd_WebDeveloper(this.getIdFormKeyWithSafe(key), this.isMulitiple);
  }
}
