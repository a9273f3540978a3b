// From the web login to the player's scene: connects to the game server, waits for what it says of the player and of his
// table, and decides where he belongs.

import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { tableModel } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XObject } from '#client/framework/x-object.ts';
import type { Message } from '#protocol/messages.ts';
import { RoomState } from '#protocol/numbers.ts';
import { globle } from '../common/Globle.ts';
import { wxReportScene } from '../common/mod/functions/reports.ts';
import { WxSceneReport } from '../common/mod/kinds.ts';
import { nobleControl } from '../common/noble/NobleControl.ts';
import { redDotCfg } from '../common/redPoint/RedDotCfg.ts';
import BiReportMgr from '../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../framework/BI_report/BiReportName.ts';
import Dot from '../framework/dot/Dot.ts';
import DotData from '../framework/dot/DotData.ts';
import { ErrorReport } from '../framework/report/ErrorReport.ts';
import { isQQGameFuncPal } from '../framework/sdk/base/utils/instances.ts';
import { func } from '../framework/sdk/func/func-entry.ts';
import { openDataControler, openDataType } from '../framework/sdk/hosts/open-data.ts';
import { SwitchControl } from '../framework/utils/SwitchControl.ts';
import { loginData } from '../gameUi/login/data/LoginData.ts';
import { socketSend } from '../net/websocket/ServerSend.ts';
import { SocketKey, socketUtilsOld } from '../net/websocket/SocketUtils.ts';
import { mainSocket } from '../net/websocket/TovrakSocketClient.ts';

/** `roomType`: the game type of the hand that goes on. */
export type SceneDecision = { type: 'blocked' | 'hall' | 'friend' } | { type: 'room'; roomType: number };

export const STAY_MARKS = [5, 10, 15, 20];
const { dotName } = DotData;

const RETRY_AFTER = 800;
/** Between two marks of a wait, and the longest wait for what the server says after its login. */
const PATIENCE = 6000;
const CONNECTING = -2;
const UNKNOWN = -1;
const UNKNOWN_TRY = 3;
const REPORTED_TRIES = [3, 5, 7, 15];
const SOCKET_TRY = 5;
/** The player is told at the fifth failure, and then now and again. */
const TOLD_EVERY = 5;

const NO_TABLE: readonly number[] = [RoomState.None, RoomState.Nowhere];

const reportError = (errCode: number, otherData: string): void =>
  void ErrorReport.sendErrorDot({ portType: 3, moduleType: 3, errCode, otherData });

/** Marks the time that a stage takes, every six seconds, until its end. */
export function markWaiting(name: 'serverLoginTimeout' | 'loadAssetsTimeout'): () => void {
  const timer = setInterval(() => void Dot.pickDot(dotName[name], '', { nowDot: true }), PATIENCE);
  return () => clearInterval(timer);
}

/** One login. The signal ends it when the player goes back to the login screen. */
export class ServerLogin extends XObject {
  private readonly hasRoomId = val(false);
  private readonly hasUserInfo = val(false);
  /** A hand runs, and this is its game type. */
  private readonly recovery = { bool: false, type: 0 };
  private watchdog: ReturnType<typeof setTimeout> | undefined;
  private stopMarking = (): void => {};
  private resolve!: (decision: SceneDecision) => void;

  constructor(private readonly signal: AbortSignal) {
    super();
    signal.addEventListener('abort', () => this.destroy());
  }

  run(): Promise<SceneDecision> {
    if (SwitchControl.isStopServer) {
      toast.show('服务器正在维护中，请耐心等待维护完成', false);
      return Promise.resolve({ type: 'blocked' });
    }
    wxReportScene(WxSceneReport.ServerLoginStart);
    globle.stayTimeReportStart('login_server_time', STAY_MARKS, '');
    BiReportMgr.reportEvent(BiReportName.reportName.start_server);
    this.retainer.on('S2C_ROOM_ID', this.onRoomId, this);
    this.retainer.on('S2C_USERINFO', this.onUserInfo, this);
    this.retainer.on('S2C_ENTER_MATCH', this.onEnterMatch, this);
    // A room of friends opens by itself. What the server says of later matches is no answer to the login.
    this.retainer.on('LOGIN_LEFT', () => this.end({ type: 'blocked' }));
    return new Promise((resolve) => {
      this.resolve = resolve;
      void this.connect();
    });
  }

  override destroy(): void {
    clearTimeout(this.watchdog);
    this.stopMarking();
    super.destroy();
  }

  /** The app keeps an account that must stop out of the game. */
  private get isStopped(): boolean {
    return game.ISAPP === 1 && user.needStop === 1;
  }

  private onRoomId(data: Message<'nuvocom', 'S2C_ROOM_ID'>): void {
    loginData.roomIdInfo = data;
    if (!this.isStopped) this.hasRoomId.value = true;
  }

  private async onUserInfo(data: Message<'common', 'S2C_USER_INFO'>): Promise<void> {
    if (this.isStopped) return;
    void socketSend.getNobleCfg();
    loginData.userInfo = data;
    takeUserInfo(data);
    await farm.player?.warehouse.lateInit();
    if (this.signal.aborted) return;
    farm.player?.refreshBaseLoginData(data);
    farm.manor?.featureMgr.refreshFeature(data.managInfo?.moduleInfo);
    this.hasUserInfo.value = true;
    if (SwitchControl.isHaveFlower) void socketSend.getGotFlower();
  }

  private onEnterMatch(_data: unknown, type: number): void {
    Object.assign(this.recovery, { bool: true, type });
    this.decide();
  }

  private async connect(): Promise<void> {
    this.hasRoomId.value = false;
    this.hasUserInfo.value = false;
    mainSocket.disconnect();
    this.stopMarking = markWaiting('serverLoginTimeout');
    for (let tries = 1; ; tries++) {
      if (tries > 1) await utils.sleep(RETRY_AFTER);
      if (this.signal.aborted) return;
      const { suc, errCode } = await mainSocket.connect();
      if (this.signal.aborted) return;
      if (suc) break;
      if (errCode !== CONNECTING) reportFailure(errCode, tries);
      if (tries % TOLD_EVERY === 0) toast.show('游戏服务器连接失败，正在重试', false);
    }
    socketUtilsOld.socketMainList[SocketKey.main] = true;
    this.stopMarking();
    this.awaitPushes();
  }

  /** Both may have come before the server's answer to the login was heard. */
  private awaitPushes(): void {
    this.watchdog = setTimeout(() => {
      const { timeOutUserInfo, timeOutLoginParam } = ErrorReport.customErrCode;
      if (!this.hasUserInfo.value) reportError(timeOutUserInfo, 'userInfo TimeOut');
      if (!this.hasRoomId.value) reportError(timeOutLoginParam, 'roomId TimeOut');
      effect.stop();
      void this.connect();
    }, PATIENCE);
    const effect = this.echo((action) => {
      if (!this.hasRoomId.value || !this.hasUserInfo.value) return;
      clearTimeout(this.watchdog);
      action.stop();
      this.decide();
    });
  }

  private decide(): void {
    if (!this.hasRoomId.value || !this.hasUserInfo.value) return;
    wxReportScene(WxSceneReport.ServerLoginFinish);
    globle.stayTimeReportStop('login_server_time', STAY_MARKS);
    const { bFirst = 0, pCount = 0 } = loginData.userInfo ?? {};
    wxReportScene(bFirst || pCount <= 0 ? WxSceneReport.NewPlayer : WxSceneReport.OldPlayer);
    const decision = this.choose();
    if (decision) this.end(decision);
  }

  private end(decision: SceneDecision): void {
    this.destroy();
    this.resolve(decision);
  }

  /** Null: a hand runs, and the server has not said yet which. */
  private choose(): SceneDecision | null {
    // Whoever follows a friend's link has read enough of the last hand.
    if (game.VERIFYCODE && loginData.roomIdInfo!.state === RoomState.Ended) {
      game.STATE = RoomState.Nowhere;
      events.emit('FORGET_TABLE');
      return { type: 'friend' };
    }
    if (NO_TABLE.includes(loginData.roomIdInfo!.state)) return { type: game.VERIFYCODE ? 'friend' : 'hall' };
    if (!this.recovery.bool) return null;
    wxReportScene(WxSceneReport.PlayerRecover);
    return { type: 'room', roomType: this.recovery.type };
  }
}

function takeUserInfo(data: Message<'common', 'S2C_USER_INFO'>): void {
  const { grade, subGrade: grade_sub, star, bFirst, pCount, rTime, maxLuckyCount, nobleLv } = data;
  Object.assign(user.grade, { grade, grade_sub, star });
  user.isNewPlayer = user.isNewPlayerNovice = bFirst;
  tableModel.Luckybox.rewardCount = maxLuckyCount;
  Object.assign(redDotCfg.playerinfo, { playcount: pCount, rTime });
  nobleControl.setNobleLv(nobleLv);
  const host = func.ins;
  if (!isQQGameFuncPal(host)) return;
  void host.reportUserData(grade, grade_sub, star);
  void openDataControler.uploadOpenDataForQQRank(openDataType.BEAN_KEY, String(user.userAssetsUi.coin));
}

function reportFailure(errCode: number, tries: number): void {
  const { socketFail } = ErrorReport.customErrCode;
  if (errCode === socketFail) {
    if (tries === SOCKET_TRY) reportError(errCode, 'scoketTimeOut Fail');
  } else if (errCode === UNKNOWN) {
    if (tries === UNKNOWN_TRY) reportError(errCode, 'socketFail but unknow reason');
  } else if (REPORTED_TRIES.includes(tries)) reportError(errCode, `${tries} times`);
}
