import { isQQGame, isWebDeveloper, isWechatGame } from '../base/utils/guard.ts';
import { SdkEntryStandard } from '../base/utils/standard-entry.ts';
import { PALLogin_WebDeveloper } from './impls/web-developer/web-developer-login.ts';
import { PALLogin } from './login-base.ts';

class LoginEntry extends SdkEntryStandard<PALLogin> {
  createReadyIns(): PALLogin {
    if (isWechatGame() || isQQGame()) return new PALLogin();
    return isWebDeveloper() ? new PALLogin_WebDeveloper() : new PALLogin();
  }
  createBaseIns(): PALLogin {
    return new PALLogin();
  }
  initAndroid(): PALLogin {
    return new PALLogin();
  }
}
export const login = new LoginEntry();
