import { android } from '../../../../app/shell.ts';
import type { ThirdLoginResult } from '../../login-base.ts';
import { PALLogin_Andorid } from './android-login.ts';

export class PALLogin_XiaomiAndroid extends PALLogin_Andorid {
  override initSdk(): void {
    this.startSdk(() => android.call('thirdSdk/MiAppApplication', 'agreed'));
  }
  override thirdLogin(): Promise<ThirdLoginResult> {
    android.call('thirdSdk/MiAppApplication', 'loginXiaomi');
    return this.reported();
  }
  override getLoginType(): string {
    return 'XIAOMI';
  }
}
