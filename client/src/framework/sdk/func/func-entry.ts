import { isBrowser } from '../base/utils/guard.ts';
import { type Hosts, SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALFunc } from './func-base.ts';
import { PALFunc_Web } from './impls/web/web-func.ts';

class FuncEntry extends SdkEntryStandard<PALFunc> {
  override hosts: Hosts<PALFunc> = [[isBrowser, PALFunc_Web]];

  createBaseIns(): PALFunc {
    return new PALFunc();
  }
}
export const func = new FuncEntry();
