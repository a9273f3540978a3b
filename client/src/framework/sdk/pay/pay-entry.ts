import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { isWebDeveloper } from '../base/utils/guard.ts';
import { PALPay_WebDeveloper } from './impls/web-developer/web-developer-pay.ts';
import { PALPay } from './pay-base.ts';

class PayEntry extends SdkEntryStandard<PALPay> {
  createReadyIns(): PALPay {
    return isWebDeveloper() ? new PALPay_WebDeveloper() : new PALPay();
  }
  createBaseIns(): PALPay {
    return new PALPay();
  }
  initAndroid(): PALPay {
    return new PALPay();
  }
}
export const pay = new PayEntry();
