import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALFunc } from './func-base.ts';

class FuncEntry extends SdkEntryStandard<PALFunc> {
  createReadyIns(): PALFunc {
    return new PALFunc();
  }
  createBaseIns(): PALFunc {
    return new PALFunc();
  }
  initAndroid(): PALFunc {
    return new PALFunc();
  }
}
export const func = new FuncEntry();
