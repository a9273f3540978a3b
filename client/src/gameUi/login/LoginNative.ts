// The login of native apps: consent, the vendor's library, a splash ad and the update check. Then follows the quick login
// with the last key, or the buttons that fit the channel and the device.

import { bind, bindOptional, game as program, instantiate, Node, Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { tipsUI } from '../../common/mod/TipsDialog.ts';
import { AppSpecialFunc } from '../../framework/app/AppSpecialFunc.ts';
import { ios } from '../../framework/app/shell.ts';
import { DotFunction } from '../../framework/dot/DotFunction.ts';
import type { SplashAd } from '../../framework/sdk/ad/splash/splash-base.ts';
import { splashAd } from '../../framework/sdk/ad/splash/splash-entry.ts';
import { ChannelType } from '../../framework/sdk/base/enums/type.ts';
import { isIOS } from '../../framework/sdk/base/utils/guard.ts';
import { login } from '../../framework/sdk/login/login-entry.ts';
import { SwitchControl } from '../../framework/utils/SwitchControl.ts';
import { httpSend } from '../../net/http/HttpSend.ts';
import { loginData } from './data/LoginData.ts';
import { HotUpdate } from './HotUpdate.ts';
import { LoginButton } from './LoginBtnCrl.ts';
import type { LoginUi } from './LoginUi.ts';

const { WeChat, QQ, Third, Apple, None } = LoginButton;
/** The company's own channels, which use WeChat and QQ accounts instead of a vendor's. */
const OWN_CHANNELS: readonly number[] = [ChannelType.Tovrak, ChannelType.Kuaishou, 800];
const IOS_SECOND_APP = 799;
/** By the shell's number: the buttons for the apps that are installed on an Apple device. */
const INSTALLED: readonly (readonly LoginButton[])[] = [[WeChat, QQ], [QQ], [WeChat], [QQ]];
const CHECKS = 3;
/** Timeouts for the vendor's library, and for its ad. */
const READY_TIMEOUT_SECONDS = 10;
const SPLASH_TIMEOUT_SECONDS = 20;
/** Steps of an update that are reported. */
const Step = { started: 0, failed: 1, found: 2 } as const;

export class LoginNative extends XComponent {
  @bind(Node) nd_readArea!: Node;
  @bind(Node) btn_privacyPolicy!: Node;
  @bind(Node) btn_termsOfService!: Node;
  @bind(Node) nd_noRead!: Node;
  @bind(Node) nd_isRead!: Node;
  _layerRoot: LoginUi | null = null;
  _isRead = false;
  /** The player has just been asked for consent, so no ad is shown. */
  _isFirst = false;
  _splashIsEnd = false;
  _splashAdIns: SplashAd | null = null;
  /** Below the splash ad of an Apple device. */
  @bindOptional(Node) nd_splashArea: Node | null = null;

  private get scene(): LoginUi {
    return this._layerRoot!;
  }
  get src_hotUpdate(): HotUpdate {
    return this.getComponent(HotUpdate)!;
  }

  registerRoot(scene: LoginUi): void {
    this._layerRoot = scene;
  }

  init(): void {
    this.scene.initText();
    this.scene.repairCb = () => program.end();
    this._splashAdIns = splashAd.ins.adIns;
    this._splashAdIns.outListener.onClose = () => this._onSplashEnd();
    if (!isIOS()) this._splashAdIns.outListener.onShow = () => this._onShowSplash();
    this.offerTerms();
    if (storage.get('agree') === 1) {
      this.tick(true);
      this._initSdk();
      return;
    }
    this._isFirst = true;
    const accept = (): void => {
      storage.set('agree', 1);
      this._initSdk();
    };
    this.scene.showService(accept, () => program.end(), true);
  }

  // Terms

  private offerTerms(): void {
    this.nd_readArea.active = true;
    onTap(this.btn_termsOfService, AppSpecialFunc.openTermsOfService, this);
    onTap(this.btn_privacyPolicy, AppSpecialFunc.openPrivacyPolicy, this);
    onTap(this.nd_isRead, () => this.tick(false), this);
    onTap(this.nd_noRead, () => this.tick(true), this);
  }
  private tick(isRead: boolean): void {
    this._isRead = this.nd_isRead.active = isRead;
  }
  checkIsRead(): boolean {
    if (!this._isRead) tipsUI.show({ txt: '请同意服务条款和隐私政策，否则您无法登陆游戏' });
    return this._isRead;
  }
  hideReadArea(): void {
    this.nd_readArea.active = false;
  }

  // The vendor's library and the splash ad

  _initSdk(): void {
    login.ins.initSdk();
    if (game.PFID === ChannelType.Huawei) void reportAdvertisingId();
    if (loginData.isBackToLogin) void this._checkUpdate();
    else if (isIOS()) this._onShowSplash();
    // Some Android shells report when they are ready. The timeout is for the others.
    else this.scheduleOnce(this.endSplash, READY_TIMEOUT_SECONDS);
  }
  private readonly endSplash = (): void => this._onSplashEnd();

  _onShowSplash(): void {
    this.unschedule(this.endSplash);
    const isRestarted = storage.get('hotUpdateTimes') === 1;
    storage.set('hotUpdateTimes', 0);
    if (!splashAd.ins.needShowSplash() || isRestarted || loginData.isShowedSplash || this._isFirst) {
      void this._checkUpdate();
      return;
    }
    this.retainer.on('SPLASHAD_OPEN', () => void this.showSplashArea());
    loginData.isShowedSplash = true;
    if (SwitchControl.isNewApp) void this._checkUpdate();
    else {
      this._splashAdIns?.show();
      this.scheduleOnce(this.endSplash, SPLASH_TIMEOUT_SECONDS);
    }
  }

  private async showSplashArea(): Promise<void> {
    if (!isIOS()) return;
    const loaded = await this.retainer.load(R.RLogin.intoRes(Prefab, 'prefab', 'nd_splash'), { retry: Infinity });
    if (!loaded.value || !this.isValid || this._splashIsEnd) return;
    this.nd_splashArea = instantiate(loaded.value);
    this.node.addChild(this.nd_splashArea);
  }

  _onSplashEnd(): void {
    if (this._splashIsEnd) return;
    this._splashIsEnd = true;
    this.nd_splashArea?.destroy();
    this.nd_splashArea = null;
    splashAd.ins.destroy();
    void this._checkUpdate();
  }

  // Updates

  async _checkUpdate(): Promise<void> {
    loginData.isBackToLogin = false;
    if (!game.STARTSCENE_ENTER) {
      this.controlShowLoginBtn();
      return;
    }
    this.src_hotUpdate.hideRetry();
    DotFunction.hotUpdateDot(Step.started);
    DotFunction.forceUpdateDot(Step.started);
    const reply = await askForUpdate();
    if (!this.isValid) return;
    if (!reply) {
      DotFunction.hotUpdateDot(Step.failed);
      DotFunction.forceUpdateDot(Step.failed);
      this.controlShowLoginBtn();
    } else this.follow(reply.dt);
  }

  private follow(answer: HttpReply['dt']): void {
    const { HOTUPDATE, ISFORCE } = game;
    const goOn = (): void => this.controlShowLoginBtn();
    if (answer.status === Number(HOTUPDATE)) {
      DotFunction.hotUpdateDot(Step.found);
      const [stage] = (answer as { stage?: { url: string }[] }).stage ?? [];
      this.src_hotUpdate.setUpdateOverCb(goOn);
      this.src_hotUpdate.showProgress();
      void this.src_hotUpdate.init(stage?.url ?? '');
    } else if (answer.status === Number(ISFORCE)) {
      DotFunction.forceUpdateDot(Step.found);
      const route = R['activity-assets'].intoRes(Prefab, 'forceUpdateTipsDialog', 'forceUpdateTipsDialog');
      void ui.waitsOpen(route, { updateData: answer, cancelCb: goOn });
    } else this._checkFastLogin();
  }

  // Accounts

  _checkFastLogin(): void {
    const key = storage.get('fastKey');
    if (!key || key === '0') {
      this.controlShowLoginBtn();
      return;
    }
    sys.freeLoginKey = key;
    if (isIOS() || OWN_CHANNELS.includes(game.PFID)) {
      this.scene.src_loginBtn.show([None]);
      this.scene.otherLoginSuccess();
    } else void this.scene.src_loginBtn.onLogin(Third);
  }

  controlShowLoginBtn(): void {
    AppSpecialFunc.openDeleteAccount();
    this.scene.src_loginBtn.show(isIOS() ? appleButtons() : androidButtons());
  }

  loginFail(): void {
    this.scene.src_loginBtn.resetLogin();
    this.controlShowLoginBtn();
  }
}

const androidButtons = (): LoginButton[] => (OWN_CHANNELS.includes(game.PFID) ? [WeChat, QQ] : [Third]);

function appleButtons(): LoginButton[] {
  if (game.PFID === IOS_SECOND_APP) return [WeChat];
  const installed = Number(ios('iOSBridge', 'getUserAPPInfo'));
  const hasApple = ios('iOSBridge', 'getPlatformType') === true;
  // Without any of these apps, QQ's web page is used, unless there is an Apple account.
  const others = installed === 3 && hasApple ? [] : (INSTALLED[installed] ?? []);
  return [...(hasApple ? [Apple] : []), ...others];
}

async function askForUpdate(): Promise<HttpReply | null> {
  for (let check = 0; check < CHECKS; check++) {
    const reply = await httpSend.getForceState();
    if (reply.code === SUCCESS) return reply;
  }
  return null;
}

/** Reports the advertising id, once per installation. */
async function reportAdvertisingId(): Promise<void> {
  game.OAID = AppSpecialFunc.getHuaweiOaid();
  if (storage.get('isReportOaid') === 1) return;
  const { code } = await httpSend.oaidDot(game.OAID);
  if (code === SUCCESS) storage.set('isReportOaid', 1);
}
