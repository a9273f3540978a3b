import { game } from '#client/core/data/GameData.ts';
import { getGlobalVar } from '#client/framework/shared/utils/global-vars.ts';
import { guestProof } from '../../../../../net/http/signatures.ts';
import { ios } from '../../../../app/shell.ts';
import type { ThirdLoginResult } from '../../login-base.ts';
import { PALLogin_Andorid } from '../android/android-login.ts';

/** By the number of the login button. */
const KINDS: Readonly<Record<number, string>> = { 1: 'WECHAT', 2: 'QQ', 3: 'GUEST' };
const CALLS: Readonly<Record<number, readonly [string, string]>> = {
  1: ['WeChatModel', 'LoginRequest'],
  2: ['TencentLoginModel', 'QQloginRequest'],
  4: ['iOSBridge', 'userAppIDLogin'],
};

export class PALLogin_IOS extends PALLogin_Andorid {
  override initSdk(): void {
    this.startSdk(() => ios('iOSBridge', 'acceptInit'));
  }
  override thirdLogin(button = 0): Promise<ThirdLoginResult> {
    this.infoRecord.loginBtnType = button;
    const call = CALLS[button];
    return this.ask(() => call && ios(...call));
  }
  override getLoginType(): string {
    return KINDS[this.infoRecord.loginBtnType] ?? 'APPLE';
  }
  /** The shell provides information about the device as global variables. */
  override createNewForms(form: object): object {
    const [resolution, network, diceos] = ['screenPix', 'deviceNetWork', 'deviceVersion'].map(getGlobalVar);
    const guest = this.getLoginType() === 'GUEST' ? { sign: guestProof(this.infoRecord.session) } : {};
    return { ...form, device: '', diceid: game.deviceID, resolution, network, diceos, ...guest };
  }
}
