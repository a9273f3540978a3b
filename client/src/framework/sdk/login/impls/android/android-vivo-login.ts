import { user } from '#client/core/data/WxUserData.ts';
import { android } from '../../../../app/shell.ts';
import type { ThirdLoginResult } from '../../login-base.ts';
import { PALLogin_Andorid } from './android-login.ts';

export class PALLogin_VivoAndroid extends PALLogin_Andorid {
  override initSdk(): void {
    this.startSdk(() => android.activity('initSDK'));
  }
  override thirdLogin(): Promise<ThirdLoginResult> {
    return this.ask(() => android.call('thirdSdk/VivoApi', 'login'));
  }
  override getLoginType(): string {
    return 'VIVO';
  }
  /** "1": the age is known. */
  override setCustomNeedInfo(isKnown = '', age = ''): void {
    user.otime = isKnown === '1' ? Number(age) : 0;
  }
  override createNewForms(form: object): object {
    return { ...form, age: user.otime };
  }
}
