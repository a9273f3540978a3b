import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { SwitchControl } from '../../../../utils/SwitchControl.ts';
import {
  type LoginOptions,
  type LoginResult,
  PALLogin,
  readLoginReply,
  storePowerSwitches,
  type ThirdLoginResult,
} from '../../login-base.ts';

/** The plain web build, which logs in with a name. */
export class PALLogin_WebDeveloper extends PALLogin {
  override async thirdLogin(): Promise<ThirdLoginResult> {
    return { code: '1' };
  }

  override async phpLogin({ connect }: LoginOptions): Promise<LoginResult> {
    return this.parseLoginData(await this.phpLoginRequest(connect));
  }

  override parseLoginData(reply: HttpReply): LoginResult {
    return readLoginReply(reply, () => {
      storePowerSwitches(reply);
      SwitchControl.authorize = 1;
    });
  }

  override phpLoginRequest(connect: 0 | 1): Promise<HttpReply> {
    const body = {
      gameid: game.GAMEID,
      code: game.TEST_QQ,
      fromUid: '',
      device: sys.Model,
      ShareRedUid: '',
      helpUid: '',
      connection: connect,
    };
    return TovrakHttp.send('request', { request: 'Zeruz.loginCommon888' }, body);
  }
}
