import { storage } from '#client/framework/persist/storage.ts';
import { logger } from '#engine/log.ts';
import { android, ios } from '../../../../app/shell.ts';
import { hostAccounts } from '../../../hosts/accounts.ts';
import { PALSplashAd, SplashAd } from '../splash-base.ts';

const log = logger('ads');

class SplashAd_Android extends SplashAd {
  override show(): void {
    android.activity('startact');
  }
}

export class PALAdSplash_Android extends PALSplashAd {
  override needShowSplash(): boolean {
    return true;
  }
  override createAd(): SplashAd {
    return new SplashAd_Android();
  }
}

const SECOND = 2;
/** -1: not set yet; 3: both providers take turns. */
const BOTH = [3, -1];

class SplashAd_IOS extends SplashAd {
  override show(): void {
    const index = storage.get('iosSplashIndex') ?? -1;
    let type = storage.get('iosSplashType') ?? 0;
    if (type !== 1 && index === SECOND) type = 1;
    log.info('iosSplashIndex = ', index);
    const id = hostAccounts.ios.splash[type === 1 ? 1 : 0] ?? '';
    ios('iOSBridge', 'showSplashAd:setType:', id, String(type + 1));
    if (BOTH.includes(index)) storage.set('iosSplashType', type === 0 ? 1 : 0);
  }
  override hide(): void {
    ios('iOSBridge', 'closeSplashView');
  }
}

export class PALAdSplash_IOS extends PALSplashAd {
  override needShowSplash(): boolean {
    return true;
  }
  override createAd(): SplashAd {
    return new SplashAd_IOS();
  }
}
