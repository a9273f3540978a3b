import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { webLogin } from '../../../gameUi/login/data/phpLoginDataCrl.ts';
import { SwitchControl } from '../../utils/SwitchControl.ts';
import { createLogger } from '../base/utils/sdk-log.ts';

const logger = createLogger('login');

export interface LoginResult {
  /** 0 logged in, 1 can be retried, 2 refused. */
  state: 0 | 1 | 2;
  errCode: number;
}

/** The host's data about the player. Empty if it refused. */
export interface ThirdLoginResult {
  code: string;
}

export interface LoginOptions {
  /** 0 from the login screen, 1 to renew an expired session. */
  connect: 0 | 1;
}

const MAINTENANCE = 4444;
const BANNED = -101;
const UNREADABLE_PROFILE = 2;

/** Logs in to the web API with the host's account. */
export class PALLogin {
  sdkIsInit = false;

  /** Whether the player shares the host profile: "0" never asked, "3" refused. Only some hosts have this. */
  getAuthStatus?(): Promise<string>;

  initSdk(): void {
    logger.unsupport('initSdk');
  }
  async thirdLogin(..._host: unknown[]): Promise<ThirdLoginResult> {
    logger.unsupport('thirdLogin');
    return { code: '1' };
  }
  async phpLogin(_options: LoginOptions): Promise<LoginResult> {
    logger.unsupport('phpLogin');
    return { state: 0, errCode: 0 };
  }
  parseLoginData(..._reply: unknown[]): LoginResult {
    logger.unsupport('parseLoginData');
    return { state: 0, errCode: 0 };
  }
  getSetting(_name: string): unknown {
    logger.unsupport('getSetting');
    return undefined;
  }
  scopeAuthorize(_scope: string): void {
    logger.unsupport('scopeAuthorize');
  }
  async phpLoginRequest(..._proof: unknown[]): Promise<HttpReply> {
    logger.unsupport('phpLoginRequest');
    return { code: 404, dt: {} as HttpReply['dt'] };
  }
  getLoginType(): string {
    logger.unsupport('getLoginType');
    return 'unknown';
  }
}

const LOGGED_IN: LoginResult = { state: 0, errCode: 0 };

/**
 * Handles the reply of the web login, for all hosts. `store` saves fields that only one host uses; `check` can refuse the
 * player.
 */
export function readLoginReply(
  reply: HttpReply,
  store: () => void = () => {},
  check: () => LoginResult = () => LOGGED_IN,
): LoginResult {
  const { code, dt } = reply;
  if (code !== SUCCESS) return { state: 1, errCode: 404 };
  if (dt.status !== 0) return refusal(reply);
  const { mkey, serverCfg } = dt.res ?? {};
  if (!mkey || !serverCfg?.host || !dt.res.info) return { state: 1, errCode: 0 };
  sys.Port = Number(serverCfg.host.svport);
  user.dotLength = serverCfg.dot?.num ?? user.dotLength;
  SwitchControl.dotSwitch = serverCfg.dot?.isOpen ?? SwitchControl.dotSwitch;
  store();
  user.session = mkey;
  webLogin.parseSystemData(reply);
  webLogin.parseUserData(reply);
  const result = check();
  if (result.state === 0) TovrakHttp.heart();
  return result;
}

function refusal({ dt }: HttpReply): LoginResult {
  if (dt.status === MAINTENANCE) user.noticeMsg = dt.msg ?? '';
  if (dt.status === BANNED) user.noticeMsg = `您的账号(${dt.res?.uid})${dt.res?.reason}`;
  return { state: dt.status === MAINTENANCE || dt.status === BANNED ? 2 : 1, errCode: dt.status };
}

/** On pages in another app, tells players that they have to share their profile. */
export function tellRefusedAuthorisation(result: LoginResult): LoginResult {
  if (result.state === 0 || result.errCode !== UNREADABLE_PROFILE) return result;
  toast.show('获取信息失败，请重新登录授权');
  return { ...result, state: 2 };
}

/** For hosts that can sell stamina. */
export function storePowerSwitches({ dt }: HttpReply): void {
  SwitchControl.powerShow = dt.res.serverCfg.powerShow;
  SwitchControl.powerLevel = dt.res.serverCfg.powerLevel;
}
