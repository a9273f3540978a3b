import type { Node } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { logger } from '#engine/log.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { loginData } from '../../../../../gameUi/login/data/LoginData.ts';
import { httpSend } from '../../../../../net/http/HttpSend.ts';
import { application } from '../../../app/app-entry.ts';
import { device } from '../../../device/device-entry.ts';
import { ask, soon, succeeds, type UserInfoReply, type WechatHost } from '../../../hosts/hosts.ts';
import {
  type LoginOptions,
  type LoginResult,
  PALLogin,
  readLoginReply,
  storePowerSwitches,
  type ThirdLoginResult,
} from '../../login-base.ts';
import { launchFields } from '../launch-fields.ts';

const log = logger('login');

const NO_CODE: LoginResult = { state: 1, errCode: 2001 };
const LOGIN_WITHIN = 5000;
/** Scene numbers of friends' cards. */
const SHARED = [1179, 1000, 1037];
const SHARED_IOS = [1179];
const ASKED: Record<string, number> = { accept: 1, reject: 2 };

/** The WeChat mini-game, and the QQ one, whose host supports the same functions. */
export class PALLogin_WechatGame extends PALLogin {
  authButtonObject: ReturnType<WechatHost['createUserInfoButton']> | null = null;

  override async thirdLogin(): Promise<ThirdLoginResult> {
    const asked = ask<{ code: string }>(
      (ends) => wx.login({ timeout: LOGIN_WITHIN, ...ends }),
      (error) => log.error('wechat login error:', error),
    );
    const reply = await soon(asked, 2 * LOGIN_WITHIN);
    return { code: reply?.code ?? '' };
  }

  override async phpLogin({ connect }: LoginOptions): Promise<LoginResult> {
    const { code } = await this.thirdLogin();
    if (!code) return NO_CODE;
    const { phpDataCrl } = loginData;
    phpDataCrl.appOpenInfo ??= application.ins.getLaunchOptionsSync();
    return this.parseLoginData(await this.phpLoginRequest(code, connect));
  }

  override parseLoginData(reply: HttpReply): LoginResult {
    log.info('php登录结果:', reply.code, reply.dt?.status);
    return readLoginReply(reply, () => storePowerSwitches(reply));
  }

  override async phpLoginRequest(code: string, connection: 0 | 1): Promise<HttpReply> {
    const scenes = device.ins.isIOS() ? SHARED_IOS : SHARED;
    const body = { gameid: game.GAMEID, code, ...(await launchFields(scenes)), connection };
    return TovrakHttp.send('request', { request: 'Zeruz.loginCommon' }, body);
  }

  checkSession(): Promise<boolean> {
    return succeeds((ends) => wx.checkSession(ends));
  }

  override async getAuthStatus(): Promise<string> {
    const granted = (await this.getSetting('authSetting'))?.['scope.userInfo'];
    if (granted === undefined) return '0';
    return granted && (await this.checkSession()) ? '1' : '3';
  }

  /** 0 undecided, 1 accepted, 2 rejected. @outside */
  async getSubscribeStatus(template: string): Promise<number> {
    const group = await this.getSetting('subscriptionsSetting');
    const kinds = group?.mainSwitch ? (group as { itemSettings?: Record<string, string> }).itemSettings : undefined;
    const answer = kinds?.[template] ?? (group?.mainSwitch ? group[template] : undefined);
    return ASKED[String(answer)] ?? 0;
  }

  /** The host asks for the profile only after a tap on its own button, so an invisible one is laid over ours. */
  createAuthButton(node: Node, callback: (isGranted: boolean, reply: UserInfoReply) => void): void {
    this.destroyAuthButton();
    const { x: left, y: top, width, height } = NodeTool.convertToPlatRectWithOpt({ node });
    const style = { left, top, width, height, backgroundColor: '#00000000', lineHeight: height };
    this.authButtonObject = wx.createUserInfoButton({ type: 'text', text: '', withCredentials: true, style });
    this.authButtonObject.onTap((reply) => callback(reply.userInfo !== undefined, reply));
  }

  destroyAuthButton(): void {
    this.authButtonObject?.destroy();
    this.authButtonObject = null;
  }

  override async getSetting(name: string): Promise<Record<string, unknown> | undefined> {
    const reply = await soon(
      ask<Record<string, object | undefined>>((ends) => wx.getSetting({ withSubscriptions: true, ...ends })),
    );
    return reply?.[name] as Record<string, unknown> | undefined;
  }

  override scopeAuthorize(scope: string): void {
    wx.authorize({ scope });
  }

  _getUserInfo(): Promise<{ encryptedData: string; iv: string } | null> {
    return ask((ends) => wx.getUserInfo({ withCredentials: true, lang: 'zh_CN', ...ends }));
  }

  /** Takes over name and picture from the host. @outside */
  async _updateAuthInfo(): Promise<void> {
    const profile = await this._getUserInfo();
    if (!profile) return;
    const { encryptedData, iv } = profile;
    Object.assign(sys, { encryptedData, iv });
    const { code, dt } = await httpSend.phpGetUserInfo({ encryptedData, iv }, sys.session, sys.session_key);
    if (code !== SUCCESS || dt.status !== 0 || !dt.res) return;
    if (!user.oldface) user.uface = dt.res.uface;
    user.uname = dt.res.uname;
  }
}
