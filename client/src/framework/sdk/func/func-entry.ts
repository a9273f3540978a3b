import { isBrowser } from '../base/utils/guard.ts';
import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALFunc_Web } from './impls/web/web-func.ts';
import { PALFunc } from './func-base.ts';

class FuncEntry extends SdkEntryStandard<PALFunc> {
  createReadyIns(): PALFunc {
    return isBrowser() ? new PALFunc_Web() : new PALFunc();
  }
  createBaseIns(): PALFunc {
    return new PALFunc();
  }
  initAndroid(): PALFunc {
    return new PALFunc();
  }
}
export const func = new FuncEntry();
