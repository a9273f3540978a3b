// Login to the game server: connects with retries, waits for the data of the player and of the table, and decides which
// scene to open.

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

/** `roomType`: game type of the running hand. */
export type SceneDecision = { type: 'blocked' | 'hall' | 'friend' } | { type: 'room'; roomType: number };

export const STAY_MARKS = [5, 10, 15, 20];
const { dotName } = DotData;

const RETRY_DELAY_MS = 800;
/** Interval of the progress reports, and timeout for the player's data after the login. */
const TIMEOUT_MS = 6000;
const CONNECTING = -2;
const UNKNOWN = -1;
const UNKNOWN_TRY = 3;
const REPORTED_TRIES = [3, 5, 7, 15];
const SOCKET_TRY = 5;
/** Tell the player at every fifth failure. */
const NOTICE_EVERY = 5;

const NO_TABLE: readonly number[] = [RoomState.None, RoomState.Nowhere];

const reportError = (errCode: number, otherData: string): void =>
  void ErrorReport.sendErrorDot({ portType: 3, moduleType: 3, errCode, otherData });

/** Reports every six seconds that a step is still running. Returns a function that stops it. */
export function markWaiting(name: 'serverLoginTimeout' | 'loadAssetsTimeout'): () => void {
  const timer = setInterval(() => void Dot.pickDot(dotName[name], '', { nowDot: true }), TIMEOUT_MS);
  return () => clearInterval(timer);
}

/** One login. The signal aborts it when the player returns to the login screen. */
export class ServerLogin extends XObject {
  private readonly hasRoomId = val(false);
  private readonly hasUserInfo = val(false);
  /** Whether a hand is running, and its game type. */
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
    // A friend room opens by itself. Ignore matches that the server reports after that.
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

  /** Native apps don't let an account in while its playing time is used up. */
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
      if (tries > 1) await utils.sleep(RETRY_DELAY_MS);
      if (this.signal.aborted) return;
      const { suc, errCode } = await mainSocket.connect();
      if (this.signal.aborted) return;
      if (suc) break;
      if (errCode !== CONNECTING) reportFailure(errCode, tries);
      if (tries % NOTICE_EVERY === 0) toast.show('游戏服务器连接失败，正在重试', false);
    }
    socketUtilsOld.socketMainList[SocketKey.main] = true;
    this.stopMarking();
    this.awaitPushes();
  }

  /** Waits for both messages, which may have arrived before the reply to the login. Reconnects after a timeout. */
  private awaitPushes(): void {
    this.watchdog = setTimeout(() => {
      const { timeOutUserInfo, timeOutLoginParam } = ErrorReport.customErrCode;
      if (!this.hasUserInfo.value) reportError(timeOutUserInfo, 'userInfo TimeOut');
      if (!this.hasRoomId.value) reportError(timeOutLoginParam, 'roomId TimeOut');
      effect.stop();
      void this.connect();
    }, TIMEOUT_MS);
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

  /** Chooses the scene. Returns null if a hand is running but its game type isn't known yet. */
  private choose(): SceneDecision | null {
    // A player who follows a friend's link skips the result of the last hand.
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
