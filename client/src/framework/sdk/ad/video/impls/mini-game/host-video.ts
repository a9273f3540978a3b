// Videos that a mini-game's or quick game's host plays. One attempt has one end: the caller's listeners hear it and are
// forgotten.

import { toast } from '#client/framework/toast/toast-module.ts';
import type { WaitData } from '#client/framework/waits/wait-data.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { hostAccounts } from '../../../../hosts/accounts.ts';
import type { HostAd } from '../../../../hosts/hosts.ts';
import { VideoAd } from '../../video-base.ts';
import { BY_VIDEO, mayWatch, tellNoAd, videoServiceOf, waitForAd, wakeMusic } from '../video-common.ts';

type HostError = { errMsg?: string; errCode?: number } | string | undefined;

abstract class HostVideo extends VideoAd {
  protected adIns: HostAd | null = null;
  private waiting: WaitData | null = null;
  /** Hears whether the load under way succeeds. */
  private onLoaded: ((isLoaded: boolean) => void) | null = null;

  protected abstract make(): HostAd | undefined;
  /** The host refuses to load or play. */
  protected abstract fail(error: HostError, code?: number): void;
  protected abstract play(): Promise<void>;

  override show(): void {
    if (!mayWatch()) return;
    this.stopWaiting();
    this.waiting = waitForAd();
    void this.play();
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
      console.log('videoad onError:', error, code);
      this.fail(error, code);
      this.settle(false);
    });
    ad.onClose((result) => this.close(result?.isEnded ?? true));
    return (this.adIns = ad);
  }

  /** False when the host has reported an error. */
  protected load(ad: HostAd): Promise<boolean> {
    return new Promise((resolve) => {
      this.onLoaded = resolve;
      Promise.resolve(ad.load()).catch(() => this.settle(false));
    });
  }
  private settle(isLoaded: boolean): void {
    const heard = this.onLoaded;
    this.onLoaded = null;
    heard?.(isLoaded);
  }

  /** The picture is there, or never will be. */
  protected shown(): void {
    this.outListener.onShowComplete?.();
    this.stopWaiting();
  }
  private stopWaiting(): void {
    if (this.waiting) waits.out(this.waiting);
    this.waiting = null;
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

const textOf = (error: HostError): string => (typeof error === 'string' ? error : (error?.errMsg ?? ''));
const codeOf = (error: HostError, code = 0): number =>
  typeof error === 'object' && error.errCode !== undefined ? error.errCode : code;

/** Keeps its ad. A showing that fails is tried once more after a fresh load; then a share may stand in. */
class VideoAd_WechatGame extends HostVideo {
  private isLoaded = false;

  protected make(): HostAd | undefined {
    return wx.createRewardedVideoAd({ adUnitId: this.adId, multiton: this.isMulitiple });
  }

  protected async play(): Promise<void> {
    const ad = this.create();
    if (!ad) {
      console.log('wechat videoad 创建广告失败');
      this.outListener.onError?.('创建广告失败', -1);
      this.outListener.onFinish?.(false, BY_VIDEO);
      this.reset();
      tellNoAd();
      return;
    }
    const listener = this.outListener;
    if (!this.isLoaded) this.isLoaded = await this.load(ad);
    // An error that the host has reported was this attempt's end.
    if (listener !== this.outListener) return;
    if (this.isLoaded && (await this.tryToShow(ad))) return;
    if (listener !== this.outListener) return;
    this.isLoaded = await this.load(ad);
    if (listener !== this.outListener) return;
    if (!(this.isLoaded && (await this.tryToShow(ad)))) this.giveUp();
  }

  private async tryToShow(ad: HostAd): Promise<boolean> {
    try {
      await ad.show();
    } catch {
      return false;
    }
    this.outListener.onShow?.();
    this.shown();
    return true;
  }

  private giveUp(): void {
    const { changeToShare } = this.outListener;
    this.shown();
    this.reset();
    if (changeToShare) changeToShare();
    else tellNoAd();
  }

  protected fail(error: HostError, code?: number): void {
    this.isLoaded = false;
    this.outListener.onError?.(textOf(error), codeOf(error, code));
    this.outListener.onFinish?.(false, BY_VIDEO);
    this.reset();
  }
}

/** Makes a new ad for each attempt. The caller hears of the showing before the host begins it. */
class VideoAd_HuaweiRuntime extends HostVideo {
  private isShowing = false;

  protected make(): HostAd | undefined {
    const tell = (how: string) => (result: unknown) => console.log(how, result);
    const told = { success: tell('create success'), fail: tell('create fail:') };
    return qg.createRewardedVideoAd({ adUnitId: this.adId, multiton: this.isMulitiple, ...told });
  }

  protected async play(): Promise<void> {
    const ad = this.create();
    if (!ad || !(await this.load(ad))) {
      this.giveUp();
      return;
    }
    this.isShowing = true;
    this.outListener.onShow?.();
    this.shown();
    // What goes wrong comes as an error of the ad.
    Promise.resolve(ad.show()).catch(() => {});
  }

  private giveUp(): void {
    tellNoAd();
    this.shown();
    this.reset();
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

/** Keeps its ad and loads it anew for each attempt. */
class VideoAd_OppoRuntime extends HostVideo {
  protected make(): HostAd | undefined {
    return qg.createRewardedVideoAd({ adUnitId: this.adId });
  }

  protected async play(): Promise<void> {
    const ad = this.create();
    const isLoaded = ad !== null && (await this.load(ad));
    try {
      if (!isLoaded) throw new Error('no ad');
      await ad.show();
      this.outListener.onShow?.();
      this.shown();
    } catch {
      tellNoAd();
      this.shown();
      this.reset();
    }
  }

  protected fail(error: HostError): void {
    this.outListener.onError?.(textOf(error), codeOf(error));
    this.outListener.onFinish?.(false, BY_VIDEO);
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
