import { isWebDeveloper } from '../base/utils/guard.ts';
import { type Hosts, SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALLogin_WebDeveloper } from './impls/web-developer/web-developer-login.ts';
import { PALLogin } from './login-base.ts';

class LoginEntry extends SdkEntryStandard<PALLogin> {
  override hosts: Hosts<PALLogin> = [[isWebDeveloper, PALLogin_WebDeveloper]];

  createBaseIns(): PALLogin {
    return new PALLogin();
  }
}
export const login = new LoginEntry();
