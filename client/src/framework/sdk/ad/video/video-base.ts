import { toast } from '#client/framework/toast/toast-module.ts';
import { logger } from '#engine/log.ts';
import { createLogger } from '../../base/utils/sdk-log.ts';

const log = logger('ads');

const adLogger = createLogger('videoAd');
const VIDEO = 2;
type AdId = string | readonly string[];

/** Ad units by placement. */
export class AdConfigBase {
  [placement: string]: AdId | undefined;
}

/** `way`: 2 a video, 1 a share instead. */
export interface VideoListeners {
  onShow?: (() => void) | undefined;
  onFinish?: ((finished: boolean, way: number) => void) | undefined;
  onError?: ((message: string, code: number) => void) | undefined;
  onError2?: ((error: unknown) => void) | undefined;
  onShowComplete?: (() => void) | undefined;
  onShowReport?: (() => void) | undefined;
  changeToShare?: (() => void) | undefined;
  onLoad?: (() => void) | undefined;
}

/** A rewarded video. Listeners are set for each showing. */
export class VideoAd {
  adIsOverride = false;
  outListener: VideoListeners = {};
  inListener: VideoListeners = {};

  constructor(
    private id: AdId,
    readonly isMulitiple: boolean,
  ) {}

  get adId(): AdId {
    return this.id;
  }
  set overrideAdId(id: AdId) {
    this.id = id;
  }
  /** Whether the id is a list with one ad unit for each provider. */
  get isTurnPlay(): boolean {
    return false;
  }
  createAd(): void {
    adLogger.unsupport('createAd');
  }
  /** On hosts without videos: reports that there is no ad. */
  show(): void {
    adLogger.unsupport('show');
    toast.show('未获取到适合的广告，请稍后再试');
    this.outListener.onFinish?.(false, VIDEO);
  }
}

export class PALVideoAd {
  /** Whether each placement has an ad of its own. */
  isMulitiple = false;
  mulitipleKey = 'onlyOne';
  adCfg = this.createAdCfg();
  readonly adInsMap = new Map<string, VideoAd>();

  getAdIns(key: string): VideoAd {
    const slot = this.isMulitiple ? key : this.mulitipleKey;
    const known = this.adInsMap.get(slot);
    log.info(known ? '复用广告实例' : '创建广告实例');
    if (known) {
      known.overrideAdId = this.getIdFormKeyWithSafe(key);
      return known;
    }
    const video = this.createAd(key);
    this.adInsMap.set(slot, video);
    return video;
  }

  createAd(key: string): VideoAd {
    adLogger.unsupport('createAd');
    return new VideoAd(this.adCfg[key] ?? '', this.isMulitiple);
  }
  createAdCfg(): AdConfigBase {
    adLogger.unsupport('createAdCfg');
    return new AdConfigBase();
  }
  getIdFormKeyWithSafe(key: string): AdId {
    return this.adCfg[key] || this.adCfg.normal || '';
  }
}
