import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { getUrlAllParam } from '#client/framework/shared/utils/page-address.ts';
import { logger } from '#engine/log.ts';
import { device } from '../../../device/device-entry.ts';
import {
  type LoginOptions,
  type LoginResult,
  PALLogin,
  readLoginReply,
  tellRefusedAuthorisation,
} from '../../login-base.ts';

const log = logger('login');

/** The page of the web QQ game. The host adds the player's credentials to its address. */
export class PALLogin_WebQQGame extends PALLogin {
  override async phpLogin({ connect }: LoginOptions): Promise<LoginResult> {
    const { gameopenid, gameopenkey, pf } = getUrlAllParam();
    if (!gameopenid || !gameopenkey || !pf) return { state: 1, errCode: -1 };
    Object.assign(user, { openkey: gameopenkey, pf });
    return this.parseLoginData(await this.phpLoginRequest({ gameopenid, gameopenkey, pf }, connect));
  }

  override parseLoginData(reply: HttpReply): LoginResult {
    log.info('php登录结果:', reply.code, reply.dt?.status);
    return tellRefusedAuthorisation(readLoginReply(reply));
  }

  override phpLoginRequest(
    { gameopenid: puid, gameopenkey: session, pf }: Record<'gameopenid' | 'gameopenkey' | 'pf', string>,
    connection: 0 | 1,
  ): Promise<HttpReply> {
    const none = { code: '', fromUid: '', ShareRedUid: '', helpUid: '' };
    const proof = { puid, session, pf, type: 'qqgame' };
    const body = { gameid: game.GAMEID, ...none, device: device.ins.model, connection, ...proof };
    return TovrakHttp.send('request', { request: 'Zeruz.loginCommon' }, body);
  }
}
