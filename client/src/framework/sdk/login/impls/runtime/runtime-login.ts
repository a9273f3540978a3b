// The quick games of three vendors. The login scene stores the account, and the web login sends it.

import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { logger } from '#engine/log.ts';
import { loginData } from '../../../../../gameUi/login/data/LoginData.ts';
import { device } from '../../../device/device-entry.ts';
import { hostAccounts } from '../../../hosts/accounts.ts';
import { ask, errorCode } from '../../../hosts/hosts.ts';
import {
  type LoginOptions,
  type LoginResult,
  PALLogin,
  readLoginReply,
  type ThirdLoginResult,
} from '../../login-base.ts';

const log = logger('login');

type Account = Record<string, unknown>;
const account = (): Account => (loginData.phpDataCrl.LoginInfo ?? {}) as Account;

abstract class RuntimeLogin extends PALLogin {
  /** The field of the account that is required for the login. */
  protected abstract readonly needed: string;
  protected abstract proof(): object;

  override async phpLogin({ connect }: LoginOptions): Promise<LoginResult> {
    if (!account()[this.needed]) return { state: 1, errCode: -1 };
    return this.parseLoginData(await this.phpLoginRequest(connect));
  }

  override parseLoginData(reply: HttpReply): LoginResult {
    log.info('php登录结果:', reply.code, reply.dt?.status);
    return readLoginReply(reply);
  }

  override async phpLoginRequest(connection: 0 | 1): Promise<HttpReply> {
    const { networkType: network } = await device.ins.getNetWorkType();
    const none = { code: '', fromUid: '', ShareRedUid: '', helpUid: '' };
    const { GAMEID: gameid } = game;
    const channel = user.channel ?? '';
    const body = { gameid, ...none, device: sys.Model, ...this.proof(), connection, network, channel };
    return TovrakHttp.send('request', { request: 'Zeruz.loginCommon' }, body);
  }
}

export class PALLogin_HuaweiRuntime extends RuntimeLogin {
  protected readonly needed = 'playerId';

  override async thirdLogin(): Promise<ThirdLoginResult> {
    let code = '';
    const player = await ask<object>(
      (ends) => qg.gameLoginWithReal({ forceLogin: 1, appid: hostAccounts.huawei.app, ...ends }),
      (error, number) => {
        code = String(errorCode(error, number) ?? error);
        log.error('huaweiRumtime login error:   ', error, code);
      },
    );
    return (player ?? { code }) as ThirdLoginResult;
  }

  protected proof(): object {
    const { playerId, displayName, playerLevel, ts, gameAuthSign, hiResImageUri, imageUri } = account();
    const player = { playerId, displayName, playerLevel, ts, gameAuthSign, hiResImageUri, imageUri };
    return { ...player, device: device.ins.model };
  }
}

export class PALLogin_OppoRuntime extends RuntimeLogin {
  protected readonly needed = 'token';

  override async thirdLogin(): Promise<ThirdLoginResult> {
    const reply = await ask<{ data?: { token: string; uid: string } }>(
      (ends) => qg.login(ends),
      (error) => log.error('oppoRumtime login error:', error),
    );
    if (!reply?.data) return { code: '' };
    const { token, uid } = reply.data;
    user.token = token;
    return { code: token, uid, token } as ThirdLoginResult;
  }

  override parseLoginData(reply: HttpReply): LoginResult {
    return readLoginReply(reply);
  }

  /** The server accepts the token in any of the three fields. */
  protected proof(): object {
    const { token } = account();
    return { code: token, fromUid: token, ShareRedUid: token };
  }
}

export class PALLogin_XiaomiRuntime extends RuntimeLogin {
  protected readonly needed = 'appAccountId';

  override async thirdLogin(): Promise<ThirdLoginResult> {
    const reply = await ask<{ session?: string; appAccountId?: string }>(
      (ends) => qg.login(ends),
      (error) => log.error('xiaomiRumtime login error:', error),
    );
    if (!reply?.session) return { code: '' };
    user.token = reply.session;
    return { session: reply.session, appAccountId: reply.appAccountId } as unknown as ThirdLoginResult;
  }

  protected proof(): object {
    const { appAccountId, session } = account();
    return { appAccountId, session };
  }
}
