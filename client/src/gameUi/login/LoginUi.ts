// The first screen. It shows the progress of the start-up, logs in to the web API with retries, and reports problems.

import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { UIScene } from '#client/framework/ui/UIScene.ts';
import { logger } from '#engine/log.ts';
import { Scene } from '#protocol/numbers.ts';
import { onlineServiceTask, phpLoginTask, scriptsTasks, serverLoginTask } from '../../boot/BootTasks.ts';
import { globle } from '../../common/Globle.ts';
import { LineService } from '../../common/lineService/OnLineService.ts';
import { wxReportScene } from '../../common/mod/functions/reports.ts';
import { WxSceneReport } from '../../common/mod/kinds.ts';
import { tipsUI } from '../../common/mod/TipsDialog.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import Dot from '../../framework/dot/Dot.ts';
import DotData from '../../framework/dot/DotData.ts';
import { ErrorReport } from '../../framework/report/ErrorReport.ts';
import { ChannelType } from '../../framework/sdk/base/enums/type.ts';
import { isNative, isOppoRuntime } from '../../framework/sdk/base/utils/guard.ts';
import type { LoginResult } from '../../framework/sdk/login/login-base.ts';
import { login } from '../../framework/sdk/login/login-entry.ts';
import { SwitchControl } from '../../framework/utils/SwitchControl.ts';
import { tellToLeave } from '../../net/http/SessionCalls.ts';
import { loginData } from './data/LoginData.ts';
import { LoginBtnCrl } from './LoginBtnCrl.ts';
import { LoginHfive } from './LoginHfive.ts';
import { LoginNative } from './LoginNative.ts';
import { LoginProgress } from './LoginProgress.ts';

const log = logger('login');

declare global {
  interface ApcMembers {
    loginUi: typeof LoginUi;
  }
  interface HubEvents {
    /** The real name was entered or isn't required, so the login continues. */
    REALNAME_FINISH: [];
    SERVER_TIPS_SHOW: [isShown: boolean];
    /** A dialog has opened over the login. */
    LOGIN_COVERED: [];
  }
}

const { reportName } = BiReportName;
const STAY_MARKS = [5, 10, 15, 20];
/** After so many seconds on this screen, a report is sent. */
const LONG_STAYS = [10, 20, 30];

/** The first failed attempts are retried at once, further ones after a delay. */
const QUICK_ATTEMPTS = 6;
const RETRY_MS = 1500;
/** The player is told about the sixth failure, and every fifth one after that. */
const TOLD_EVERY = 5;
/** The host hasn't identified the player. Only a tap of the player makes it ask again. */
const NO_ACCOUNT = -1;
const WARNING_INTERVAL_MS = 10_000;

const dialogs = R['activity-assets'];

export class LoginUi extends UIScene {
  static override PrefabRoute = R.RLogin.prefab.loginUi;

  @bind(Node) btn_ageTips!: Node;
  @bind(Node) btn_service!: Node;
  @bind(Node) nd_serviceTips!: Node;
  @bind(Node) nd_repairArea!: Node;
  @bind(Node) btn_repair!: Node;
  @bind(Node) lbl_version!: Node;
  @bind(Node) nd_flowerTips!: Node;
  src_loginBtn!: LoginBtnCrl;
  src_loginProgress!: LoginProgress;
  src_loginNative!: LoginNative;
  src_loginHfive!: LoginHfive;
  repairCb: (() => void) | null = null;

  private get platform(): LoginNative | LoginHfive {
    return game.ISAPP === 1 ? this.src_loginNative : this.src_loginHfive;
  }

  override onInit(): void {
    game.SCENE = Scene.Login;
    onTap(this.btn_repair, () => this.repairCb?.(), this);
    onTap(this.btn_ageTips, this.onClickAgeTips, this);
    this.retainer.on('REALNAME_FINISH', () => void this._loadCore());
    this.retainer.on('LOGIN_LEFT', () => ui.close(this));
    this.retainer.on(ui.event.layerOpened, (layer) => layer instanceof UIDialog && events.emit('LOGIN_COVERED'));
    this.src_loginBtn = this.getComponent(LoginBtnCrl)!;
    this.src_loginProgress = this.getComponent(LoginProgress)!;
    this.src_loginNative = this.getComponent(LoginNative)!;
    this.src_loginHfive = this.getComponent(LoginHfive)!;
    for (const part of [this.src_loginBtn, this.src_loginNative, this.src_loginHfive]) part.registerRoot(this);
    this.watchServerLogin();
    const isKaraoke = game.PFID === ChannelType.Ksong;
    NodeTool.setActivity(this.nd_flowerTips, isKaraoke && SwitchControl.isHaveFlower);
  }

  override onOpen(): void {
    performance.mark('login');
    this.reportStay();
    this.initService();
    void phpLoginTask.start();
    this.platform.init();
  }

  override onClose(): void {
    globle.stayTimeReportStop('login_php_time', STAY_MARKS);
    events.offThisArg(this);
    LineService.event.onOpen.offThisArg(this);
  }

  /** Shows when the game server accepts the login. Also called for logins after a return to this screen. */
  watchServerLogin(): void {
    void serverLoginTask.then(() => {
      if (!this.isValid) return;
      NodeTool.setActivity(this.nd_repairArea, !SwitchControl.isHaveFlower);
      this.src_loginProgress.change(4);
    });
  }

  private onClickAgeTips(): void {
    void ui.waitsOpen(dialogs.rightAgeTips.prefab.rightAgeTipsDialog);
  }

  private reportStay(): void {
    for (const sleep_time of LONG_STAYS) {
      const stay = { tips: `超过${sleep_time}秒`, sleep_time };
      this.scheduleOnce(() => BiReportMgr.reportEventDelay(reportName.login_stay_pick, stay), sleep_time);
    }
  }

  // ---- customer service

  private initService(): void {
    const isOffered = Boolean(LineService) && game.PFID !== ChannelType.Xiaomi;
    NodeTool.setActivity(this.btn_service, isOffered && Boolean(LineService?.ShowServerEnter));
    NodeTool.setActivity(this.nd_serviceTips, isOffered && Boolean(LineService?.haveUnreadMassage));
    if (!LineService || !isOffered) return;
    const show = (): void => NodeTool.setActivity(this.btn_service, true);
    if (LineService.isConnected) show();
    LineService.event.onOpen.on(show, this);
    const tell = (): void => NodeTool.setActivity(this.nd_serviceTips, this.btn_service.active);
    this.retainer.on('SERVER_REPLY_TIPS', tell);
    void onlineServiceTask.then(({ isHasReplyTips }) => {
      if (isHasReplyTips() && this.isValid) tell();
    });
    onTap(this.btn_service, this.onClickService, this);
  }

  private onClickService(): void {
    events.emit('SERVER_TIPS_SHOW', false);
    LineService.haveUnreadMassage = false;
    void ui.waitsOpen(dialogs.onLineServiceDialog.OnlineServiceDialog);
  }

  // ---- called by the platform's component

  initText(): void {
    NodeTool.setLabel(this.lbl_version, `v${game.VERSION}`);
  }

  showService(accept: () => void, refuse: () => void, isApp: boolean): void {
    void ui.waitsOpen(dialogs.serviceDialog.serviceDialog, { accpetCb: accept, noAcceptCb: refuse, isApp });
  }

  /** The host's login has succeeded. */
  otherLoginSuccess(): void {
    if (game.ISAPP === 1) this.src_loginNative.hideReadArea();
    void Dot.pickDot(DotData.dotName.loginStepStart, '', { nowDot: true });
    globle.register();
    if (game.isUseServerUrlError) warnOfAddress();
    this.src_loginProgress.change(1);
    void this._loadCore();
  }

  // ---- the web login

  async _loadCore(): Promise<void> {
    this.src_loginProgress.change(2);
    await Promise.all(scriptsTasks);
    if (!this.isValid) return;
    this.src_loginProgress.change(3);
    if (await this._phpLogin()) phpLoginTask.resolve();
  }

  /** The running login. Further calls get the same promise. */
  private running: Promise<boolean> | null = null;

  _phpLogin(): Promise<boolean> {
    this.running ??= this.logIn().finally(() => (this.running = null));
    return this.running;
  }

  private async logIn(): Promise<boolean> {
    wxReportScene(WxSceneReport.PhpLoginStart);
    globle.stayTimeReportStart('login_php_time', STAY_MARKS, '');
    for (let attempt = 1; this.isValid; attempt++) {
      const { state, errCode } = await tryLogin();
      if (!this.isValid) return false;
      if (state !== 1) {
        globle.stayTimeReportStop('login_php_time', STAY_MARKS);
        return state === 0 ? this.phpSetupTwo() : this.refuse(errCode);
      }
      if (attempt >= QUICK_ATTEMPTS && !this.goOn(attempt, errCode)) return false;
      await utils.sleep(attempt < QUICK_ATTEMPTS ? 0 : RETRY_MS);
    }
    return false;
  }

  /** Decides whether to retry after a failure. False: this host offers the buttons instead. */
  private goOn(attempt: number, errCode: number): boolean {
    BiReportMgr.reportEvent(reportName.login_fail_php);
    void ErrorReport.sendErrorDot({ portType: 2, moduleType: 3, errCode });
    if (isNative() || isOppoRuntime() || errCode === NO_ACCOUNT) {
      void this.loginPHPFail();
      return false;
    }
    if ((attempt - QUICK_ATTEMPTS) % TOLD_EVERY === 0) toast.show('网络连接失败，正在重试', false);
    return true;
  }

  private refuse(errCode: number): false {
    const { noticeMsg: txt } = user;
    if (errCode === 4444) void ui.waitsOpen(dialogs.notice.prefab.MainTainNoticeDialog);
    else if (errCode === -101) tipsUI.show({ txt, btnData: {} });
    else if (errCode === -1) void ui.waitsOpen(dialogs.realNameAuthDialog.prefab.realNameAuthDialog);
    else if (errCode === -2 || errCode === 2) void this.loginPHPFail();
    else if (errCode === 1003) tellToLeave(txt);
    return false;
  }

  phpSetupTwo(): boolean {
    if (game.ISAPP === 1 && user.needStop === 1) return false;
    SwitchControl.adverDistanceTime = Date.now();
    loginData.onGameShow();
    loginData.onGameHide();
    BiReportMgr.reportEvent(reportName.Login_In);
    wxReportScene(WxSceneReport.PhpLoginFinish);
    log.info('uid:', user.uid);
    return true;
  }

  /** Tells the player that the login failed, and shows the buttons again. */
  async loginPHPFail(): Promise<void> {
    await utils.sleep(1000);
    toast.show('登录失败，稍后请重试');
    sys.freeLoginKey = '';
    storage.set('fastKey', '');
    storage.set('kgLocal', { code: '', freeCode: '' });
    loginData.isReLogin = true;
    if (!this.isValid) return;
    this.src_loginProgress.stop();
    this.platform.loginFail();
  }
}

/** Treats errors in handling the reply as a failed login. */
async function tryLogin(): Promise<LoginResult> {
  try {
    return await login.ins.phpLogin({ connect: 0 });
  } catch (error) {
    log.error(error);
    return { state: 1, errCode: 0 };
  }
}

function warnOfAddress(): void {
  const txt = '警告!!!,当前正式服使用了测试服的资源路径，如果要提审版本请立即修改!';
  const warn = (): void => tipsUI.show({ txt });
  warn();
  setInterval(warn, WARNING_INTERVAL_MS);
}

apc.defineVar('loginUi', LoginUi);
