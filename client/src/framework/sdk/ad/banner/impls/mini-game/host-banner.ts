// Banners that mini-games' and quick games' hosts draw. Each showing needs a new one.

import { hostAccounts } from '../../../../hosts/accounts.ts';
import type { HostAd } from '../../../../hosts/hosts.ts';
import { BannderIdConfigBase, BannerAd, PALBannerAd } from '../../banner-base.ts';

const QQ_LOWER = 20;

export abstract class HostBanner extends BannerAd {
  protected adIns: HostAd | null = null;
  private loaded: Promise<boolean> = Promise.resolve(false);

  protected abstract make(): HostAd | undefined;

  override createAdIns(): void {
    this.state = 'loading';
    const ad = this.make();
    if (!ad) return;
    this.loaded = new Promise((resolve) => {
      ad.onLoad(() => {
        this.processLog('banner load success');
        resolve(true);
      });
      ad.onError((...error) => {
        this.processLog('banner load error:', ...error);
        if (this.adIns === ad) this.reset();
        resolve(false);
      });
    });
    ad.onResize?.((size) => this.outListener.onResize?.(size));
    ad.onClose?.(() => {
      if (this.adIns === ad) this.onClose();
    });
    this.adIns = ad;
    this.processLog('banner created:');
  }

  override showAd(): void {
    void this.showLoaded();
  }

  private async showLoaded(): Promise<void> {
    this.adIns?.destroy();
    this.adIns = null;
    this.createAdIns();
    const ad = this.adIns as HostAd | null;
    if (!ad) {
      this.processLog('banner instance creation failed');
      return;
    }
    this.state = 'show';
    const isLoaded = await this.loaded;
    // The banner may be hidden or replaced by the time it has loaded.
    const isWanted = (): boolean => this.state === 'show' && this.adIns === ad;
    if (!isLoaded || !isWanted()) return;
    try {
      await ad.show();
      if (isWanted()) this.outListener.onShow?.(this);
    } catch (error) {
      this.processLog('banner show error: ', error);
      if (!isWanted()) return;
      this.outListener.onError?.(error);
      this.reset();
    }
  }

  override hideAd(): void {
    this.state = 'hidden';
    this.processLog('banner hide');
    const ad = this.adIns;
    if (!ad) return;
    const hidden = (): void => {
      if (this.adIns === ad) this.onClose();
    };
    Promise.resolve(ad.hide()).then(hidden, hidden);
  }

  private onClose(): void {
    this.outListener.onClose?.();
    this.reset();
  }

  override reset(): void {
    this.adIns?.destroy();
    this.adIns = null;
    this.state = 'none';
    if (this.checkCurrentDisplayIsSelf()) BannerAd.currentDisplayedAd = null;
    this.inListener = {};
    this.outListener = {};
  }
}

export class BannerAd_WechatGame extends HostBanner {
  override palName = 'wechat';
  protected make(): HostAd | undefined {
    const { adId: adUnitId, intervalTimes: adIntervals, finalStyle: style } = this;
    return wx.createCustomAd({ adUnitId, adIntervals, style });
  }
}

export class BannerAd_QQGame extends HostBanner {
  override palName = 'qqgame';
  protected make(): HostAd | undefined {
    this.offset.offsetTop = QQ_LOWER;
    this.updateAdPos();
    const { adId: adUnitId, intervalTimes: adIntervals } = this;
    const { left, top, width, height } = this.finalStyle;
    return qq.createBannerAd({ adUnitId, adIntervals, style: { left, top, width, height } });
  }
}

export class BannerAd_HuaweiRuntime extends HostBanner {
  override palName = 'huaweri-runtime';
  protected make(): HostAd | undefined {
    const { adId: adUnitId, intervalTimes: adIntervals, finalStyle: style } = this;
    return qg.createBannerAd({ adUnitId, adIntervals, style });
  }
}

export class BannerAd_OppoRuntime extends HostBanner {
  override palName = 'oppo-runtime';
  protected make(): HostAd | undefined {
    return qg.createBannerAd({ adUnitId: this.adId, style: this.finalStyle });
  }
}

/** The banner service of a host: its ad unit and class. */
const serviceOf = (unit: () => string, Banner: new (id: string | string[], seconds: number) => BannerAd) =>
  class extends PALBannerAd {
    override createAdCfg(): BannderIdConfigBase {
      return Object.assign(new BannderIdConfigBase(), { normal: unit() });
    }
    override createAd(key: string): BannerAd {
      return new Banner(this.getIdFormKeyWithSafe(key), PALBannerAd.intervalsTimes);
    }
  };

export const PALBannerAd_WechatGame = serviceOf(() => hostAccounts.wechat.banner, BannerAd_WechatGame);
export const PALBannerAd_QQGame = serviceOf(() => hostAccounts.qq.banner, BannerAd_QQGame);
export const PALBannerAd_HuaweiRuntime = serviceOf(() => hostAccounts.huawei.banner, BannerAd_HuaweiRuntime);
export const PALBannerAd_OppoRuntime = serviceOf(() => hostAccounts.oppo.banner, BannerAd_OppoRuntime);
