import { events } from '#client/framework/event/event-hub.ts';
import { createLogger } from '../../base/utils/sdk-log.ts';

const logger = createLogger('splashAd');

interface SplashListeners {
  onShow?: () => void;
  onClose?: () => void;
}

/** The splash ad before the login. The native shell reports when it has loaded. */
export class SplashAd {
  inListener: SplashListeners = {};
  outListener: SplashListeners = {};

  constructor() {
    events.on('SPLASHAD', this.onShow, this);
    events.on('SPLASHAD_CLOSE', this.onClose, this);
  }

  private onShow(): void {
    this.outListener.onShow?.();
  }
  private onClose(): void {
    this.outListener.onClose?.();
  }
  show(): void {
    logger.unsupport('show');
  }
  hide(): void {
    logger.unsupport('hide');
  }
  onDestroy(): void {
    this.inListener = {};
    this.outListener = {};
    events.offThisArg(this);
  }
}

export class PALSplashAd {
  private ad: SplashAd | null = null;

  get adIns(): SplashAd {
    return (this.ad ??= this.createAd());
  }
  createAd(): SplashAd {
    logger.unsupport('createAd');
    return new SplashAd();
  }
  needShowSplash(): boolean {
    return false;
  }
  destroy(): void {
    this.ad?.onDestroy();
    this.ad = null;
  }
}
