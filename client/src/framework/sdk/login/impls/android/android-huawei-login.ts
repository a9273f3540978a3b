import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { android } from '../../../../app/shell.ts';
import type { ThirdLoginResult } from '../../login-base.ts';
import { PALLogin_Andorid } from './android-login.ts';

export class PALLogin_HuaweiAndroid extends PALLogin_Andorid {
  private player = { signTs: '', playerLevel: '', openIdHW: '', accessToken: '' };

  override initSdk(): void {
    this.startSdk(() => android.activity('inGameInit'));
  }
  override thirdLogin(): Promise<ThirdLoginResult> {
    return this.ask(() => android.call('thirdSdk/HuaweiManager', 'signIn'));
  }
  override getLoginType(): string {
    return 'HUAWEI';
  }
  override setCustomNeedInfo(signTs = '', playerLevel = '', openIdHW = '', accessToken = ''): void {
    this.player = { signTs, playerLevel, openIdHW, accessToken };
  }
  override createNewForms(form: object): object {
    const { signTs: ts, ...player } = this.player;
    const { token: playerSSign, session: playerId } = this.infoRecord;
    const { grow, otime } = user;
    return { ...form, diceid: game.OAID, ts, playerId, ...player, playerSSign, grow, otime };
  }
}
