// Videos that mini-games' and quick games' hosts play. Each attempt has its own listeners, which are removed when it ends.
// Code that has waited for the host compares the listeners, and stops if a new attempt has begun.

import { toast } from '#client/framework/toast/toast-module.ts';
import { logger } from '#engine/log.ts';
import { hostAccounts } from '../../../../hosts/accounts.ts';
import type { HostAd } from '../../../../hosts/hosts.ts';
import { VideoAd } from '../../video-base.ts';
import { BY_VIDEO, mayWatch, tellNoAd, videoServiceOf, waitForAd, wakeMusic } from '../video-common.ts';

const log = logger('ads');

type HostError = { errMsg?: string; errCode?: number } | string | undefined;

abstract class HostVideo extends VideoAd {
  protected adIns: HostAd | null = null;
  private stopWaiting = (): void => {};
  /** Called with the result of the current load. */
  private onLoaded: ((isLoaded: boolean) => void) | null = null;
  /** Whether the host reports a load by a promise. */
  protected readonly isLoadPromised: boolean = false;

  protected abstract make(): HostAd | undefined;
  /** Runs when the host fails to load or play. */
  protected abstract fail(error: HostError, code?: number): void;
  protected abstract play(isCurrent: () => boolean): Promise<void>;

  override show(): void {
    if (!mayWatch()) return;
    this.stopWaiting();
    this.stopWaiting = waitForAd(() => this.giveUp());
    const listener = this.outListener;
    void this.play(() => this.outListener === listener);
  }

  protected create(): HostAd | null {
    if (this.adIns) return this.adIns;
    const ad = this.make();
    if (!ad) return null;
    ad.onLoad(() => {
      this.outListener.onLoad?.();
      this.settle(true);
    });
    ad.onError((error?: HostError, code?: number) => {
      log.info('videoad onError:', error, code);
      this.fail(error, code);
      this.settle(false);
    });
    ad.onClose((result) => this.close(result?.isEnded ?? true));
    return (this.adIns = ad);
  }

  /** False if the host has reported an error. */
  protected load(ad: HostAd): Promise<boolean> {
    return new Promise((resolve) => {
      this.onLoaded = resolve;
      const loaded = (): void => {
        if (this.isLoadPromised) this.settle(true);
      };
      Promise.resolve(ad.load()).then(loaded, () => this.settle(false));
    });
  }
  private settle(isLoaded: boolean): void {
    const heard = this.onLoaded;
    this.onLoaded = null;
    heard?.(isLoaded);
  }

  /** Ends the waiting view, because the video is visible or has failed. */
  protected shown(): void {
    this.outListener.onShowComplete?.();
    this.stopWaiting();
  }

  /** Runs if there is no ad. */
  protected giveUp(): void {
    this.shown();
    this.reset();
    tellNoAd();
  }

  private close(isEnded: boolean): void {
    if (!isEnded) toast.show('视频未看完，无法获得奖励');
    this.outListener.onFinish?.(isEnded, BY_VIDEO);
    wakeMusic();
    this.reset();
  }

  reset(): void {
    this.stopWaiting();
    this.outListener = {};
  }
}

const succeeded = (call: Promise<unknown>): Promise<boolean> =>
  Promise.resolve(call).then(
    () => true,
    () => false,
  );
const textOf = (error: HostError): string => (typeof error === 'string' ? error : (error?.errMsg ?? ''));
const codeOf = (error: HostError, code = 0): number =>
  typeof error === 'object' && error.errCode !== undefined ? error.errCode : code;

/** Reuses its ad. A failed video is loaded again and retried once, then replaced by a share if possible. */
class VideoAd_WechatGame extends HostVideo {
  protected override readonly isLoadPromised = true;
  private isLoaded = false;

  protected make(): HostAd | undefined {
    return wx.createRewardedVideoAd({ adUnitId: this.adId, multiton: this.isMulitiple });
  }

  protected async play(isCurrent: () => boolean): Promise<void> {
    const ad = this.create();
    if (!ad) {
      log.info('wechat videoad 创建广告失败');
      this.outListener.onError?.('创建广告失败', -1);
      this.outListener.onFinish?.(false, BY_VIDEO);
      this.reset();
      tellNoAd();
      return;
    }
    if (!this.isLoaded) this.isLoaded = await this.load(ad);
    if (!isCurrent() || (this.isLoaded && (await this.tryToShow(ad, isCurrent)))) return;
    this.isLoaded = isCurrent() && (await this.load(ad));
    if (isCurrent() && !(this.isLoaded && (await this.tryToShow(ad, isCurrent)))) this.giveUp();
  }

  private async tryToShow(ad: HostAd, isCurrent: () => boolean): Promise<boolean> {
    const isShown = await succeeded(ad.show());
    if (!isShown || !isCurrent()) return !isCurrent();
    this.outListener.onShow?.();
    this.shown();
    return true;
  }

  protected override giveUp(): void {
    const { changeToShare } = this.outListener;
    if (!changeToShare) return super.giveUp();
    this.shown();
    this.reset();
    changeToShare();
  }

  protected fail(error: HostError, code?: number): void {
    this.isLoaded = false;
    // Hosts also load the next ad in advance. Errors of that aren't reported.
    const { onError, onFinish } = this.outListener;
    onError?.(textOf(error), codeOf(error, code));
    onFinish?.(false, BY_VIDEO);
    if (onFinish) tellNoAd();
    this.reset();
  }
}

/** Creates a new ad for each attempt. The caller is told before the host begins to show it. */
class VideoAd_HuaweiRuntime extends HostVideo {
  private isShowing = false;

  protected make(): HostAd | undefined {
    const tell = (how: string) => (result: unknown) => log.info(how, result);
    const told = { success: tell('create success'), fail: tell('create fail:') };
    return qg.createRewardedVideoAd({ adUnitId: this.adId, multiton: this.isMulitiple, ...told });
  }

  protected async play(isCurrent: () => boolean): Promise<void> {
    const ad = this.create();
    const isLoaded = ad !== null && (await this.load(ad));
    if (!isCurrent()) return;
    if (!isLoaded) {
      this.giveUp();
      return;
    }
    this.isShowing = true;
    this.outListener.onShow?.();
    this.shown();
    // Errors are reported by the ad's own event.
    Promise.resolve(ad.show()).catch(() => {});
  }

  protected fail(error: HostError): void {
    this.outListener.onError?.(textOf(error), codeOf(error));
    if (this.isShowing) this.giveUp();
  }

  override reset(): void {
    this.isShowing = false;
    this.adIns?.destroy();
    this.adIns = null;
    super.reset();
  }
}

/** Reuses its ad, and loads it again for each attempt. */
class VideoAd_OppoRuntime extends HostVideo {
  protected make(): HostAd | undefined {
    return qg.createRewardedVideoAd({ adUnitId: this.adId });
  }

  protected async play(isCurrent: () => boolean): Promise<void> {
    const ad = this.create();
    const isLoaded = ad !== null && (await this.load(ad));
    const isShown = isLoaded && isCurrent() && (await succeeded(ad.show()));
    if (!isCurrent()) return;
    if (!isShown) return this.giveUp();
    this.outListener.onShow?.();
    this.shown();
  }

  protected fail(error: HostError): void {
    this.outListener.onError?.(textOf(error), codeOf(error));
    this.outListener.onFinish?.(false, BY_VIDEO);
    tellNoAd();
    this.reset();
  }
}

const withBonus = ({ video: normal, bounsNolose }: { video: string; bounsNolose: string }) => ({ normal, bounsNolose });

export const PALVideoAd_WechatGame = videoServiceOf(
  () => ({ normal: hostAccounts.wechat.video }),
  VideoAd_WechatGame,
  true,
);
export const PALVideoAd_QQGame = videoServiceOf(() => withBonus(hostAccounts.qq), VideoAd_WechatGame);
export const PALVideoAd_HuaweiRuntime = videoServiceOf(
  () => withBonus(hostAccounts.huawei),
  VideoAd_HuaweiRuntime,
  true,
);
export const PALVideoAd_OppoRuntime = videoServiceOf(() => ({ normal: hostAccounts.oppo.video }), VideoAd_OppoRuntime);
