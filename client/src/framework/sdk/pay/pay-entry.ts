import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALPay } from './pay-base.ts';

class PayEntry extends SdkEntryStandard<PALPay> {
  createReadyIns(): PALPay {
    return new PALPay();
  }
  createBaseIns(): PALPay {
    return new PALPay();
  }
  initAndroid(): PALPay {
    return new PALPay();
  }
}
export const pay = new PayEntry();
