import { game } from '#client/core/data/GameData.ts';
import { ServerType } from '#client/core/data/ServerType.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { decodeBase64 } from '#client/framework/shared/utils/encode-utils.ts';
import { getUrlAllParam } from '#client/framework/shared/utils/page-address.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { logger } from '#engine/log.ts';
import { loginData } from '../../../../../gameUi/login/data/LoginData.ts';
import { hostAccounts } from '../../../hosts/accounts.ts';
import { soon } from '../../../hosts/hosts.ts';
import {
  type LoginOptions,
  type LoginResult,
  PALLogin,
  readLoginReply,
  storePowerSwitches,
  tellRefusedAuthorisation,
  type ThirdLoginResult,
} from '../../login-base.ts';
import { launchFields } from '../launch-fields.ts';

const log = logger('login');

const REFUSED = '400';
const isLive = (): boolean => game.SERVERTYPE === ServerType.WX_ONLINE;
const keepCode = (code: string): void => storage.set('kgLocal', { ...storage.get('kgLocal'), code });

/** The page in the karaoke app. */
export class PALLogin_Ksong extends PALLogin {
  constructor() {
    super();
    this.initSdk();
  }

  override initSdk(): void {
    if (this.sdkIsInit) return;
    this.sdkIsInit = true;
    const { app: appId, game, icon: gameIcon } = hostAccounts.karaoke;
    const gameId = isLive() ? game.live : game.test;
    thirdPartyGame.main.init({ isTest: !isLive(), appId, gameId, gameName: 'Tovrak斗地主', gameIcon });
  }

  /** `forced`: the session has expired, so the code in the page's address is invalid. */
  override async thirdLogin(forced = false): Promise<ThirdLoginResult> {
    const result = { code: forced ? '' : this.readAddress() };
    if (result.code && !loginData.isReLogin) keepCode(result.code);
    else result.code = await this.askHost(result);
    if (!forced) await this._getSPlayer();
    return result;
  }

  /** Reads the host's login code from the address, with the launch query of a friend's card. */
  private readAddress(): string {
    const href = globalThis.location?.href ?? '';
    game.webGameUrl = href.includes('&') ? href.slice(0, href.indexOf('&')) : '';
    const { code = '', kSongParam } = getUrlAllParam();
    if (kSongParam) {
      const referrerInfo = { appId: '', extraData: {} };
      const launch = { query: queryOf(kSongParam), scene: 1000, shareTicket: '', referrerInfo };
      loginData.phpDataCrl.appOpenInfo = launch;
    }
    return code;
  }

  private async askHost(result: ThirdLoginResult): Promise<string> {
    const retryCallback = (reply?: { code?: string }): void => {
      user.kSongRetry = true;
      result.code = this.take(reply?.code);
      events.emit('KSONG_RETRY', result.code);
    };
    const options = { isTest: !isLive(), appId: hostAccounts.karaoke.app, shouldRefreshCode: true, retryCallback };
    try {
      return this.take((await thirdPartyGame.account.login(options)).code);
    } catch (error) {
      toast.show(`授权失败，错误信息:${error instanceof Error ? error.message : String(error)}`);
      return REFUSED;
    }
  }

  private take(code: string | undefined): string {
    if (!code) return REFUSED;
    keepCode(code);
    loginData.isReLogin = false;
    return code;
  }

  override async phpLogin({ connect }: LoginOptions): Promise<LoginResult> {
    return this.parseLoginData(await this.phpLoginRequest(storage.get('kgLocal').code, connect));
  }

  override parseLoginData(reply: HttpReply): LoginResult {
    log.info('php登录结果:', reply.code, reply.dt?.status);
    const result = tellRefusedAuthorisation(readLoginReply(reply, () => storePowerSwitches(reply)));
    const { freeLoginKey: freeCode } = reply.dt?.res?.info ?? {};
    if (result.state === 0) storage.set('kgLocal', { ...storage.get('kgLocal'), freeCode });
    return result;
  }

  override async phpLoginRequest(code: string, connection: 0 | 1): Promise<HttpReply> {
    const { GAMEID: gameid } = game;
    const body = { gameid, code, ...(await launchFields([])), connection, ksongType: user.ksongSPlayer };
    return TovrakHttp.send('request', { request: 'Zeruz.loginCommon' }, body);
  }

  /** Gets the player's group in the host's A/B test. */
  async _getSPlayer(): Promise<void> {
    const { business: bizId, channel, module: moduleId } = hostAccounts.karaoke.experiment;
    try {
      const options = { bizId, channelId: isLive() ? channel.live : channel.test, moduleId };
      const asked = thirdPartyGame.request?.requestAbTest?.(options);
      const reply = asked && (await soon(asked));
      if (reply) user.ksongSPlayer = Number(reply.mapParams?.abtest ?? 0);
    } catch (error) {
      log.error('requestAbTest error', error);
    }
  }
}

/** Parses a launch query. Invalid ones are empty. */
function queryOf(text: string): Record<string, string> {
  const query = Object.create(null) as Record<string, string>;
  try {
    for (const pair of decodeBase64(text).split('&')) {
      const [key = '', value = ''] = pair.split('=');
      if (key) query[key] = value;
    }
  } catch {
    return {};
  }
  return query;
}
