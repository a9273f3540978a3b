import { isAndroid, isIOS } from '../../base/utils/guard.ts';
import { SdkEntryStandard } from '../../base/utils/standard-entry.ts';
import { PALAdSplash_Android, PALAdSplash_IOS } from './impls/native-splash.ts';
import { PALSplashAd } from './splash-base.ts';

class SplashEntry extends SdkEntryStandard<PALSplashAd> {
  createReadyIns(): PALSplashAd {
    return this.first([isIOS, PALAdSplash_IOS], [isAndroid, PALAdSplash_Android]);
  }
  createBaseIns(): PALSplashAd {
    return new PALSplashAd();
  }
  initAndroid(): PALSplashAd {
    return new PALAdSplash_Android();
  }
}
export const splashAd = new SplashEntry();
