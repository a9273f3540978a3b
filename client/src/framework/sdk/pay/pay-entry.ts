import { isWebDeveloper } from '../base/utils/guard.ts';
import { type Hosts, SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALPay_WebDeveloper } from './impls/web-developer/web-developer-pay.ts';
import { PALPay } from './pay-base.ts';

class PayEntry extends SdkEntryStandard<PALPay> {
  override hosts: Hosts<PALPay> = [[isWebDeveloper, PALPay_WebDeveloper]];

  createBaseIns(): PALPay {
    return new PALPay();
  }
}
export const pay = new PayEntry();
