import { android } from '../../../../app/shell.ts';
import type { ThirdLoginResult } from '../../login-base.ts';
import { PALLogin_Andorid } from './android-login.ts';

export class PALLogin_OppoAndroid extends PALLogin_Andorid {
  override initSdk(): void {
    this.startSdk(() => android.activity('initSDK'));
  }
  override thirdLogin(): Promise<ThirdLoginResult> {
    return this.ask(() => android.call('thirdSdk/OppoLogin', 'loginOppo', 1));
  }
  override getLoginType(): string {
    return 'OPPO';
  }
}
