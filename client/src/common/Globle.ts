// App-wide events that belong to no screen: restarts, going to the background and back, links, long lists that are built
// step by step, and reports of slow steps.

import { game } from '#client/core/data/GameData.ts';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { enable } from '#client/framework/resRelease/res-releaser.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { XObject } from '#client/framework/x-object.ts';
import { logger } from '#engine/log.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';
import BiReportMgr, { ReportMode } from '../framework/BI_report/BiReportMgr.ts';
import BiReportName, { type ReportKey } from '../framework/BI_report/BiReportName.ts';
import { application } from '../framework/sdk/app/app-entry.ts';
import { ChannelType, QQ_WEB_TOO } from '../framework/sdk/base/enums/type.ts';
import { isQQGameFuncPal, isWechatAppPal } from '../framework/sdk/base/utils/instances.ts';
import { func } from '../framework/sdk/func/func-entry.ts';
import { login } from '../framework/sdk/login/login-entry.ts';
import { GamePayUtil } from '../framework/sdk/pay/GamePayUtil.ts';
import { SdkUtil } from '../framework/sdk/SdkUtil.ts';
import type { ShowOptions } from '../gameUi/login/data/LoginData.ts';
import { socketSend } from '../net/websocket/ServerSend.ts';
import { GamePayPushHelper } from './gamePush/GamePayPushHelper.ts';
import {
  dailyInviteToPHP,
  giveBeansToPHP,
  dateTaskInviteToPHP,
  skyRedPacketToPHP,
  showSkyRedPacketDialog,
} from './mod/functions/reports.ts';
import { tipsUI } from './mod/TipsDialog.ts';
import { endSession } from './session.ts';

const log = logger('common');

declare global {
  interface ApcMembers {
    globle: Globle;
  }
}

const JOIN_TRIES = 3;
/** How often the player leaves the game before the host suggests a desktop shortcut. */
const SHORTCUT_EVERY = 7;
/** The table's states from the match until the end of the hand. */
const PLAYING = [3, 10] as const;

type Timer = ReturnType<typeof setTimeout>;

export class Globle extends XObject {
  _isRegister = false;
  private onHideCount = 0;
  gamePushHelper: GamePayPushHelper | null = null;
  readonly frameingFnMap = new Map<string, Timer>();
  readonly _reportTimerMap = new Map<string, { timer: Timer; times: readonly number[] }>();

  /** Adds the app-wide listeners, once. */
  register(): void {
    if (this._isRegister) return;
    this._isRegister = true;
    events.on('S2C_NOTIFY_CLIENT_RESTART', this.onReciveClientRestart, this);
    if (game.PFID === QQ_WEB_TOO) {
      events.on('S2C_PHP_INFO', this._onRecivePhpInfo, this);
      events.on('S2C_UPDATE_MONEY', this._updateMoney, this);
    }
    if (isWechatAppPal(application.ins)) application.ins.onCheckForUpdate((hasUpdate) => this.checkUpdate(hasUpdate));
    this.onShowInit();
    this.gamePushHelper = new GamePayPushHelper();
    this.gamePushHelper.onEvent();
    enable();
  }

  /** @outside */
  unRegister(): void {
    events.offThisArg(this);
  }

  /** Type 1 always applies; other types only to the given version. */
  onReciveClientRestart({ type, version }: Message<'common', 'S2C_NOTIFY_CLIENT_RESTART'>): void {
    if (type !== 1 && version && version !== game.VERSION) return;
    tipsUI.show({
      txt: '检测到游戏有最新版本，需要重新启动',
      btnData: { sureActive: true, sureBtnX: 0, sureBtnText: 'sure', canelActive: false, closeActive: false },
      needSureClose: true,
      sureCb: () => endSession(() => SdkUtil.offAllGameViewMethod()),
    });
  }

  _onRecivePhpInfo(goods: number): void {
    GamePayUtil.onRecivePaySuc(Number(goods));
  }

  _updateMoney(): void {
    forceUpdateMoney();
  }

  // Background and return

  /** The host downloads the new version itself. */
  checkUpdate(hasUpdate: boolean): void {
    log.info('是否有新版本更新：', hasUpdate);
    const host = application.ins;
    if (hasUpdate && isWechatAppPal(host)) host.onUpdateReady(() => host.applyUpdate());
  }

  onShowInit(): void {
    application.ins.onShow((options) => void this.comeBack(options as ShowOptions | undefined));
    if (game.PFID === ChannelType.QQGame) application.ins.onHide(() => void this.goAway());
  }

  /** In QQ, marks the game as recent, and sometimes suggests a desktop shortcut. */
  private async goAway(): Promise<void> {
    const host = func.ins;
    if (!isQQGameFuncPal(host)) return;
    if (++this.onHideCount >= SHORTCUT_EVERY) {
      this.onHideCount = 0;
      host.saveAppToDesktop();
    }
    const granted = (await login.ins.getSetting('authSetting')) as Record<string, boolean> | undefined;
    if (granted?.['scope.recentColorSign']) host.addRecentColorSign();
  }

  private async comeBack(options?: ShowOptions): Promise<void> {
    if (options) await this.followLink(options);
    if (!user.iosClickRecharge) return;
    forceUpdateMoney();
    user.iosClickRecharge = false;
  }

  private async followLink(options: ShowOptions): Promise<void> {
    const { tag, uid, time, roomid } = options.query ?? {};
    if (tag === 'invite') void dailyInviteToPHP(uid);
    else if (tag === 'newInvite') void giveBeansToPHP(uid);
    else if (tag === 'taskinvite') void dateTaskInviteToPHP(uid);
    else if (tag === 'skyRedPacket') {
      await skyRedPacketToPHP(time);
      showSkyRedPacketDialog();
    }
    apc.MeetGiftDialog?.getMeetReward(options);
    void apc.ShareTalkDialog?.onTalkInGame(options);
    if (roomid && game.SCENE === Scene.Lobby) await this.joinFriend(roomid);
    log.info('切后台的返回参数', options);
  }

  private async joinFriend(room: string): Promise<void> {
    user.verifyCode = room;
    await waits.for(async () => {
      for (let tries = 0; tries < JOIN_TRIES; tries++) {
        const reply = await socketSend.friendEnterRoom(Number(room));
        log.info('点击进房返回的数据：', reply);
        if (reply) return;
      }
    });
  }

  /** False during a hand. */
  checkWatchTVSceneType(): boolean {
    if (game.SCENE !== Scene.Room) return true;
    const state = TabelState.getMainStatus();
    return state < PLAYING[0] || state > PLAYING[1];
  }

  // Long lists, built step by step

  /**
   * Calls back with each index from `from` up to, but not including, `to`, one at a time in every `every`-th turn of the
   * main loop.
   */
  framingDo<A extends unknown[]>(
    every: number,
    from: number,
    to: number,
    key: string,
    callback: (index: number, ...more: A) => void,
    ...more: A
  ): void {
    this.stopKeyFramingFn(key);
    if (from >= to) return;
    let index = from;
    let turns = 0;
    const timer = setInterval(() => {
      if (++turns < every) return;
      turns = 0;
      const isLast = index + 1 >= to;
      if (isLast) clearInterval(timer);
      callback(index++, ...more);
    }, 0);
    this.frameingFnMap.set(key, timer);
  }

  stopKeyFramingFn(key: string): void {
    clearInterval(this.frameingFnMap.get(key));
    this.frameingFnMap.delete(key);
  }

  // Reports of slow steps

  /** Reports a step that is still running after each of these times. */
  stayTimeReportStart(name: ReportKey, seconds: readonly number[], prefix = ''): void {
    this.stayTimeReportStop(name, seconds);
    for (const time of seconds) {
      const key = `${name}${time}`;
      const timer = setTimeout(() => {
        const tipStr = prefix ? [prefix, String(time)] : [String(time)];
        BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName[name], tipStr, reportMode: ReportMode.direct });
        log.info('上报的key:', key);
      }, time * 1000);
      this._reportTimerMap.set(key, { timer, times: seconds });
    }
  }

  stayTimeReportStop(name: ReportKey, seconds: readonly number[]): void {
    for (const time of seconds) {
      const key = `${name}${time}`;
      clearTimeout(this._reportTimerMap.get(key)?.timer);
      this._reportTimerMap.delete(key);
    }
  }
}

export const globle = new Globle();

apc.defineVar('globle', globle);
