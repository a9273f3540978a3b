import { android } from '../../../../app/shell.ts';
import type { ThirdLoginResult } from '../../login-base.ts';
import { PALLogin_Andorid } from './android-login.ts';

export class PALLogin_XiaomiAndroid extends PALLogin_Andorid {
  override initSdk(): void {
    this.startSdk(() => android.call('thirdSdk/MiAppApplication', 'agreed'));
  }
  override thirdLogin(): Promise<ThirdLoginResult> {
    return this.ask(() => android.call('thirdSdk/MiAppApplication', 'loginXiaomi'));
  }
  override getLoginType(): string {
    return 'XIAOMI';
  }
}
