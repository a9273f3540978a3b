import { android } from '../../../../app/shell.ts';
import type { ThirdLoginResult } from '../../login-base.ts';
import { PALLogin_Andorid } from './android-login.ts';

const WECHAT = 1;
const KINDS: Readonly<Record<number, string>> = { 1: 'WECHAT', 2: 'QQ' };

/** The company's own channel. */
export class PALLogin_TovrakAndroid extends PALLogin_Andorid {
  override initSdk(): void {
    this.startSdk(() => android.activity('initSDK'));
  }
  override thirdLogin(button = 0): Promise<ThirdLoginResult> {
    this.infoRecord.loginBtnType = button;
    const [account, method] = button === WECHAT ? ['wechat/WeChat', 'login'] : ['qq/QQLogin', 'loginQQ'];
    return this.ask(() => android.call(`thirdSdk/${account}`, method, 1));
  }
  override getLoginType(): string {
    return KINDS[this.infoRecord.loginBtnType] ?? '';
  }
}
