import { logger } from '#engine/log.ts';
import { createLogger } from '../../base/utils/sdk-log.ts';
import { systemInfo } from '../../sysInfo/sysInfo-entry.ts';

const log = logger('ads');

const adLogger = createLogger('PALBannerAd');
const HEIGHT = 100;

/** Ad units by placement. */
export class BannderIdConfigBase {
  normal: string | string[] = '';
}

interface BannerListeners {
  /** Called without a banner if it couldn't be shown. */
  onShow?: (banner: BannerAd | null) => void;
  onError?: (error: unknown) => void;
  onClose?: () => void;
  onResize?: (size: { width: number; height: number }) => void;
}

/** A banner ad. Only one is shown at a time. */
export class BannerAd {
  static currentDisplayedAd: BannerAd | null = null;

  outListener: BannerListeners = {};
  inListener: BannerListeners = {};
  prePos = 'bottomCenter';
  offset = { offsetTop: 0, offsetLeft: 0 };
  finalStyle = { left: 0, top: 0, width: 0, height: HEIGHT, fixed: false };
  state: 'none' | 'loading' | 'show' | 'hidden' = 'none';
  palName = 'banner';

  constructor(
    readonly adId: string | string[],
    /** Seconds until the ad changes. */
    readonly intervalTimes: number,
  ) {}

  show(width = 300, position = 'bottomCenter', offset?: { offsetTop: number; offsetLeft: number }): void {
    if (BannerAd.currentDisplayedAd && !this.checkCurrentDisplayIsSelf()) {
      adLogger.unsupport('Banner ad blocked: another ad is currently displayed');
      return;
    }
    this.finalStyle.width = width;
    this.prePos = position;
    if (offset) this.offset = offset;
    this.updateAdPos();
    BannerAd.currentDisplayedAd = this;
    this.processLog('prepare show ad');
    this.showAd();
  }

  updateAdPos(): void {
    if (this.prePos !== 'bottomCenter') return;
    const { screenWidth, screenHeight } = systemInfo.ins.windowInfo;
    this.finalStyle.left = (screenWidth - this.finalStyle.width) / 2 + this.offset.offsetLeft;
    this.finalStyle.top = screenHeight - HEIGHT + this.offset.offsetTop;
  }

  /** @outside */
  checkIsHidden(): boolean {
    return this.state === 'hidden';
  }
  checkCurrentDisplayIsSelf(): boolean {
    return BannerAd.currentDisplayedAd === this;
  }
  processLog(...values: unknown[]): void {
    log.info(this.palName, ...values);
  }

  createAdIns(): void {
    adLogger.unsupport('createAdIns');
  }
  showAd(): void {
    adLogger.unsupport('showAd');
  }
  hideAd(): void {
    adLogger.unsupport('hideAd');
  }
  reset(): void {
    adLogger.unsupport('reset');
  }
}

export class PALBannerAd {
  static intervalsTimes = 30;

  adCfg = this.createAdCfg();
  readonly adInsMap = new Map<string, BannerAd>();

  getAdIns(key: string): BannerAd {
    const known = this.adInsMap.get(key);
    if (known) return known;
    const banner = this.createAd(key);
    this.adInsMap.set(key, banner);
    return banner;
  }

  createAd(key: string): BannerAd {
    adLogger.unsupport('createAd');
    return new BannerAd(this.getIdFormKeyWithSafe(key), PALBannerAd.intervalsTimes);
  }

  createAdCfg(): BannderIdConfigBase {
    adLogger.unsupport('createAdCfg');
    return new BannderIdConfigBase();
  }

  /** The ad unit of the placement, or the default one. */
  getIdFormKeyWithSafe(key: string): string | string[] {
    return (this.adCfg as unknown as Record<string, string | string[]>)[key] || this.adCfg.normal;
  }

  hideAllAd(): void {
    for (const banner of this.adInsMap.values()) banner.hideAd();
  }
}
