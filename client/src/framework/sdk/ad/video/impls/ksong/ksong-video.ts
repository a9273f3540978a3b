import { toast } from '#client/framework/toast/toast-module.ts';
import { logger } from '#engine/log.ts';
import { device } from '../../../../device/device-entry.ts';
import { hostAccounts } from '../../../../hosts/accounts.ts';
import { type KaraokeHost, soon } from '../../../../hosts/hosts.ts';
import { VideoAd } from '../../video-base.ts';
import { AD_TIMEOUT_MS, BY_VIDEO, mayWatch, tellNoAd, videoServiceOf, waitForAd, wakeMusic } from '../video-common.ts';

const log = logger('ads');

type Video = Awaited<ReturnType<KaraokeHost['ad']['preloadAd']>>;
const NO_AD = 1000;
const PRELOAD_DELAY_MS = 500;

class VideoAd_WebKsong extends VideoAd {
  private adIns: Video | null = null;
  private _isCreating = false;

  override show(): void {
    if (!mayWatch()) return;
    if (this._isCreating) toast.show('广告打开太频繁，请稍后再试');
    else void this.attempt();
  }

  private async attempt(): Promise<void> {
    const stopWaiting = waitForAd(() => {});
    const listener = this.outListener;
    await this.preload();
    // A video that fails is loaded again and retried once.
    const isPlayed = (await this.play()) || (await this.preload(), await this.play());
    stopWaiting();
    if (isPlayed) listener.onShowComplete?.();
    else {
      tellNoAd();
      listener.onError?.('no ad', NO_AD);
    }
    if (listener === this.outListener) this.outListener = {};
    if (isPlayed) setTimeout(() => void this.preload(), PRELOAD_DELAY_MS);
  }

  private async preload(): Promise<void> {
    const { video, channel: channelType } = hostAccounts.karaoke;
    if (this.adIns || this._isCreating) return;
    this._isCreating = true;
    try {
      const masADReward = device.ins.isIOS() ? video.ios : video.android;
      this.adIns = await soon(thirdPartyGame.ad.preloadAd({ masADReward, channelType }), AD_TIMEOUT_MS);
    } catch (error) {
      log.info('preloadAd error:', error);
    }
    this._isCreating = false;
  }

  /** False if there is no video or the host fails. */
  private async play(): Promise<boolean> {
    const ad = this.adIns;
    this.adIns = null;
    if (!ad) return false;
    try {
      const { success, message } = await ad.showAd();
      if (success) {
        this.outListener.onFinish?.(true, BY_VIDEO);
        wakeMusic();
      } else toast.show(message);
      return true;
    } catch (error) {
      log.info('广告播放发生错误:', error);
      return false;
    }
  }
}

export const PALVideoAd_WebKsong = videoServiceOf(() => ({ normal: '' }), VideoAd_WebKsong);
