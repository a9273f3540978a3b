import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { ChannelType } from '../../../base/enums/type.ts';
import { SdkUtil } from '../../../SdkUtil.ts';
import {
  type LoginOptions,
  type LoginResult,
  PALLogin,
  readLoginReply,
  storePowerSwitches,
  type ThirdLoginResult,
} from '../../login-base.ts';

type Providers = readonly { provider: string }[];
interface Advertisers {
  banner: Providers;
  /** Rewarded videos. */
  inspire: Providers;
  openScreen: Providers;
}

/** Ad providers by the server's letters. */
const PROVIDERS: Readonly<Record<string, number>> = { c: 0, t: 1, k: 2, g: 3 };
const numbersOf = (list: Providers, without = ''): number[] =>
  list.filter(({ provider }) => provider !== without).map(({ provider }) => PROVIDERS[provider] ?? 0);
const orFirst = (list: Providers, without = ''): number[] => (list.length > 0 ? numbersOf(list, without) : [0]);

/** Channels that require the real name first. */
const CERTIFIED: readonly number[] = [ChannelType.Ios, ChannelType.Tovrak, ChannelType.Kuaishou, 799];
/** Channels whose own login reports the player's age. */
const GROWN_BY_HOST: readonly number[] = [ChannelType.Huawei, ChannelType.VivoShop];
const MUST_STOP = 1003;

/** The web login of all native apps. Subclasses add the account of their vendor. */
export class PALLogin_Andorid extends PALLogin {
  /** The result of the vendor's login. `loginBtnType`: 1 WeChat, 2 QQ, 3 the channel's own account. */
  readonly infoRecord = { token: '', session: '', userName: '', userIcon: '', loginOrigin: '', loginBtnType: 3 };

  /** Starts the vendor's library, once per run. */
  protected startSdk(start: () => void): void {
    this.resetLoginMustNeedInfo();
    if (!this.sdkIsInit) start();
    this.sdkIsInit = true;
  }

  /** Opens the vendor's login and returns the result. Results of earlier logins are dropped. */
  protected async ask(openLogin: () => void): Promise<ThirdLoginResult> {
    this.resetLoginMustNeedInfo();
    openLogin();
    return { code: String(await SdkUtil.loginState) };
  }

  override async thirdLogin(_button?: number): Promise<ThirdLoginResult> {
    return { code: '1' };
  }

  override async phpLogin({ connect }: LoginOptions): Promise<LoginResult> {
    const { freeLoginKey } = sys;
    const isKnown = freeLoginKey && freeLoginKey !== '0';
    const reply = await (isKnown ? this.autophpLoginRequest() : this.phpLoginRequest(connect));
    if (reply.code === SUCCESS && reply.dt.status === MUST_STOP) return stop(MUST_STOP, reply.dt.msg ?? '');
    const store = (): void => {
      storePowerSwitches(reply);
      user.openId = reply.dt.res.openid;
    };
    return readLoginReply(reply, store, () => this.finish(reply));
  }

  private finish({ dt }: HttpReply): LoginResult {
    const { info, serverCfg } = dt.res;
    user.certification = info.certification === 0 ? 0 : 1;
    if (CERTIFIED.includes(game.PFID) && user.certification !== 1) return stop(-1);
    storage.set('iosSplash', serverCfg.ad?.openScreenOpen === 0 ? 0 : 1);
    if (serverCfg.ad?.advertisers) this._initAdConfig(serverCfg.ad.advertisers);
    if (info.experience) user.experience.status = info.experience.status || 0;
    if (!GROWN_BY_HOST.includes(game.PFID)) user.grow = info.grow;
    game.APP_shareAddress = serverCfg.share?.shareAddress;
    sys.freeLoginKey = info.freeLoginKey;
    storage.set('fastKey', info.freeLoginKey);
    return { state: 0, errCode: 0 };
  }

  /** Called by the bridge. Existing credentials aren't replaced. */
  override parseLoginData(origin: string, token: string, session: string, ...extra: string[]): LoginResult {
    this.infoRecord.loginOrigin = origin;
    this.setCustomNeedInfo(...extra);
    const known = this.setLoginMustNeedInfo(token, session);
    return { state: known, errCode: known } as LoginResult;
  }

  override phpLoginRequest(connection: 0 | 1): Promise<HttpReply> {
    const { token: session, session: puid, userName: uname, userIcon: uface } = this.infoRecord;
    const account = { gameid: game.GAMEID, session, puid, uname, uface, type: this.getLoginType() };
    const origin = { fromUid: game.APP_fromUid, device: sys.Model, ShareRedUid: '', helpUid: '' };
    const form = this.createNewForms({ ...account, ...origin, connection, grow: user.iosNewAge });
    return TovrakHttp.send('request', { request: 'Zeruz.thirdPartyLoginAuth' }, form);
  }

  /** Each call contains the key of the last login. */
  autophpLoginRequest(): Promise<HttpReply> {
    return TovrakHttp.send('request', { request: 'Zeruz.freeLogin' }, {});
  }

  setLoginMustNeedInfo(token: string, session: string): 1 | undefined {
    if (this.infoRecord.token || this.infoRecord.session) return 1;
    Object.assign(this.infoRecord, { token, session });
    return undefined;
  }
  resetLoginMustNeedInfo(): void {
    Object.assign(this.infoRecord, { token: '', session: '' });
  }
  setCustomNeedInfo(..._extra: string[]): void {}
  createNewForms(form: object): object {
    return form;
  }

  _initAdConfig({ banner, inspire, openScreen }: Advertisers): void {
    user.bannerAdConfig = orFirst(banner, 'k');
    user.videoAdConfig = orFirst(inspire);
    user.splashAdConfig = orFirst(openScreen, 't');
    if (openScreen.length === 0) return;
    const [only, ...others] = user.splashAdConfig;
    if (only === undefined) storage.set('KsSplashIndex', -1);
    else if (others.length === 0) {
      storage.set('iosSplashIndex', only);
      storage.set('KsSplashIndex', only);
    } else if (others.length === 1) {
      // Both providers take turns.
      storage.set('iosSplashIndex', 3);
      storage.set('KsSplashIndex', 4);
    }
  }
}

function stop(errCode: number, notice = user.noticeMsg): LoginResult {
  Object.assign(user, { needStop: 1, noticeMsg: notice });
  return { state: 2, errCode };
}
