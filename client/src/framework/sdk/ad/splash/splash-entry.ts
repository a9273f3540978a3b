import { SdkEntryStandard } from '../../base/utils/standard-entry.ts';
import { PALSplashAd } from './splash-base.ts';

class SplashEntry extends SdkEntryStandard<PALSplashAd> {
  createBaseIns(): PALSplashAd {
    return new PALSplashAd();
  }
}
export const splashAd = new SplashEntry();
