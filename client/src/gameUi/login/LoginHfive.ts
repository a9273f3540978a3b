// The login of mini-games, quick games and browsers. It prepares the host, asks for consent if the channel requires it, and
// gets the host's account if needed.

import { assets, game as program } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { random } from '#client/framework/shared/utils/random.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { logger } from '#engine/log.ts';
import { ModData } from '../../common/mod/LobbyState.ts';
import { ShareMessage } from '../../common/mod/shareMessage.ts';
import Dot from '../../framework/dot/Dot.ts';
import DotData from '../../framework/dot/DotData.ts';
import { application } from '../../framework/sdk/app/app-entry.ts';
import { ChannelType, QQ_WEB_TOO } from '../../framework/sdk/base/enums/type.ts';
import { isWebDeveloper } from '../../framework/sdk/base/utils/guard.ts';
import { isQQGameFuncPal } from '../../framework/sdk/base/utils/instances.ts';
import { compareSDKVersion } from '../../framework/sdk/base/utils/sdk-utils.ts';
import { device } from '../../framework/sdk/device/device-entry.ts';
import { func } from '../../framework/sdk/func/func-entry.ts';
import { login } from '../../framework/sdk/login/login-entry.ts';
import { share } from '../../framework/sdk/share/share-entry.ts';
import { systemInfo } from '../../framework/sdk/sysInfo/sysInfo-entry.ts';
import { type ShowOptions, loginData } from './data/LoginData.ts';
import { LoginButton } from './LoginBtnCrl.ts';
import type { LoginUi } from './LoginUi.ts';

const log = logger('login');

declare global {
  interface HubEvents {
    /** The karaoke host has repeated its own login. */
    KSONG_RETRY: [code: string];
  }
}

const { WechatGame, QQGame, OppoRuntime, HuaWeiRuntime, QQWeb, Ksong, Steam } = ChannelType;
const XIAOMI_RUNTIME = 787;

/** Channels that need the host's account before the web login. */
const HOST_FIRST: readonly number[] = [OppoRuntime, HuaWeiRuntime, XIAOMI_RUNTIME, Ksong, Steam];
/** Channels whose hosts have already asked for consent. */
const AGREED: readonly number[] = [Ksong, WechatGame];
const SHARE_MENU: readonly number[] = [WechatGame, QQGame];
const WITH_TIMELINE = '2.12.0';

const HUAWEI_ERRORS: Readonly<Record<string, string>> = {
  2012: '已取消,请重新登录',
  7004: '已取消,请重新登录',
  2005: '请检查网络后再试',
  7002: '请检查网络后再试',
};
const REFUSED = '400';
const COLOUR_MARK = 'scope.recentColorSign';
const ACCOUNT_TIMEOUT_SECONDS = 15;
const AGAIN = [LoginButton.Third, LoginButton.Quit];

const pickDot = (name: 'sureAgree' | 'canalAgree'): void =>
  void Dot.pickDot(DotData.dotName[name], '', { nowDot: true });

export class LoginHfive extends XComponent {
  _isInit = false;
  _layerRoot: LoginUi | null = null;

  registerRoot(scene: LoginUi): void {
    this._layerRoot = scene;
  }

  private get scene(): LoginUi {
    return this._layerRoot!;
  }

  init(): void {
    this._isInit = true;
    this.scene.src_loginBtn.onLogin = () => this.overWirteIns();
    this.retainer.on('KSONG_RETRY', this.onRetry, this);
    void markWithColour();
    if (SHARE_MENU.includes(game.PFID)) this.prepareShares();
    this.scene.initText();
    this.scene.repairCb = repair;
    if (storage.get('agree') === 1 || AGREED.includes(game.PFID)) this._branchGo();
    else this.askConsent();
    if (game.PFID === QQGame) sys.NeedProxy = false;
  }

  private prepareShares(): void {
    const isAndroid = device.ins.isAndroid();
    const { normal_text: title, ImagePath_upright: pictures, common_image_id: imageUrlId } = ShareMessage;
    const card = (): { title: string; imageUrl: string } => ({ title, imageUrl: pictures[random(0, 1)]! });
    void share.ins.showShareMenu(true, isAndroid);
    share.ins.onShowShareMenu(() => ({ ...card(), imageUrlId }));
    if (isAndroid && compareSDKVersion(systemInfo.ins.sysInfo.SDKVersion, WITH_TIMELINE))
      share.ins.onShareTimeline(card);
    const launch = application.ins.getLaunchOptionsSync() as ShowOptions | undefined;
    if (launch?.shareTicket) ModData.CurrTicket = launch.shareTicket;
    if (launch?.scene) user.sceneNum = launch.scene;
    log.info('小游戏启动参数：', launch);
    loginData.phpDataCrl.appOpenInfo = launch ?? null;
  }

  private askConsent(): void {
    const accept = (): void => {
      storage.set('agree', 1);
      this._branchGo();
      pickDot('sureAgree');
    };
    const refuse = (): void => {
      refuseConsent(game.PFID);
      pickDot('canalAgree');
    };
    this.scene.showService(accept, refuse, false);
  }

  _branchGo(): void {
    const isHostFirst = HOST_FIRST.includes(game.PFID);
    if (!loginData.isBackToLogin) {
      if (isHostFirst) void this._thirdLogin();
      else this.scene.otherLoginSuccess();
      return;
    }
    toast.show('你的账号在其他设备上登录');
    if (isHostFirst) {
      loginData.isReLogin = true;
      log.info('need reLogin? :', loginData.isReLogin);
    }
    this.loginFail();
  }

  async _thirdLogin(): Promise<void> {
    const { src_loginBtn } = this.scene;
    const isLatest = newest(this, 'account');
    const offerAgain = (): void => {
      toast.show('登录还没有响应，您可以再试一次');
      src_loginBtn.show([LoginButton.Third]);
    };
    this.scheduleOnce(offerAgain, ACCOUNT_TIMEOUT_SECONDS);
    const account = (await login.ins.thirdLogin()) as {
      code?: string;
      playerId?: string;
      displayName?: string;
      gameAuthSign?: string;
    };
    if (!this.isValid) return;
    this.unschedule(offerAgain);
    if (!isLatest()) return;
    const { PFID } = game;
    if (PFID === HuaWeiRuntime) {
      if (account.code) {
        toast.show(HUAWEI_ERRORS[account.code] ?? `登录失败，请稍后再试${account.code}`);
        src_loginBtn.show([LoginButton.Third]);
      }
      if (!account.playerId && !account.displayName && !account.gameAuthSign) {
        src_loginBtn.show([LoginButton.Third]);
        return;
      }
    } else if (PFID === Ksong && !isWebDeveloper() && account.code === REFUSED) {
      if (!user.kSongRetry) src_loginBtn.show(AGAIN);
      return;
    }
    loginData.phpDataCrl.LoginInfo = account;
    src_loginBtn.show([LoginButton.None]);
    this.scene.otherLoginSuccess();
  }

  /** Starts the login again. All login buttons call this. */
  overWirteIns(): void {
    loginData.isBackToLogin = false;
    // Hidden first, because a host that fails immediately shows them again.
    this.scene.src_loginBtn.show([LoginButton.None]);
    this._branchGo();
  }

  private onRetry(code: string): void {
    user.kSongRetry = false;
    log.info('接受到retryCallback:', code);
    if (code === REFUSED) this.scene.src_loginBtn.show(AGAIN);
    else this.overWirteIns();
  }

  loginFail(): void {
    this.scene.src_loginBtn.resetLogin();
    this.scene.src_loginBtn.show(AGAIN);
  }

  override onDestroy(): void {
    events.offThisArg(this);
    super.onDestroy();
  }
}

/** Adds the game's coloured mark on the QQ host, if the player allows it. */
async function markWithColour(): Promise<void> {
  const host = func.ins;
  if (!isQQGameFuncPal(host)) return;
  const granted = (await login.ins.getSetting('authSetting')) as Record<string, boolean> | undefined;
  if (!granted) return;
  if (!granted[COLOUR_MARK]) login.ins.scopeAuthorize(COLOUR_MARK);
  else if (!host.isColorSignExistSync()) host.addColorSign();
}

function refuseConsent(channel: number): void {
  if (channel === QQWeb || channel === QQ_WEB_TOO) toast.show('如不同意隐私政策和服务条款，无法进入游戏');
  else if (channel === OppoRuntime || channel === HuaWeiRuntime) program.end();
  else application.ins.exit();
}

/** Frees unused assets and ends the program, so that the next start loads everything again. A web page reloads instead. */
function repair(): void {
  func.ins.showModal({
    title: '提示',
    content: '是否关闭游戏，进行页面修复？',
    confirmText: '确定',
    success: () => {
      assets.freeUnused();
      if (isWebDeveloper()) application.ins.restart();
      else application.ins.exit();
    },
  });
}
