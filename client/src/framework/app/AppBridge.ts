// Methods that native shells call when a login, a video or a payment has ended. Arguments are texts.

import { game } from '#client/core/data/GameData.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { audioSwitch } from '#client/framework/audio/audio-index.ts';
import { defineGlobalVar } from '#client/framework/shared/utils/global-vars.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { purchase } from '#client/src/framework/sdk/pay/paid.ts';
import { logger } from '#engine/log.ts';
import { Scene } from '#protocol/numbers.ts';
import { socketUtilsOld } from '../../net/websocket/SocketUtils.ts';
import Dot from '../dot/Dot.ts';
import DotData from '../dot/DotData.ts';
import { ErrorReport } from '../report/ErrorReport.ts';
import { login } from '../sdk/login/login-entry.ts';
import { NativeLogin, SdkUtil } from '../sdk/SdkUtil.ts';
import { deliverHuawei, DELIVERED } from './deliverHuawei.ts';
import { callShell } from './shell.ts';

const log = logger('host');

declare global {
  interface ApcMembers {
    AppBridge: typeof AppBridge;
  }
}

const VIDEO = 2;
/** After a video, the reward waits for the connection, up to this number of checks. */
const CHECKS = 21;
const CHECK_MS = 200;
const PAID_AFTER = 1000;

const isMissing = (text: string | undefined): boolean => !text || text === 'undefined';

export const AppBridge = {
  callNativeAndroid: callShell,
  callNativeIos: callShell,

  onSdkLoginInfo(origin: string, token: string, session: string, ...extra: string[]): void {
    log.info('响应到java层登录回调', origin);
    user.loginOrigin = origin;
    if (isMissing(token) || isMissing(session)) {
      log.info('登录失败');
      SdkUtil.loginStateCb?.(NativeLogin.Incomplete);
      void ErrorReport.sendErrorDot({ portType: 1, moduleType: 3, errCode: -1 });
      return;
    }
    const isTaken = Boolean(login.ins.parseLoginData(origin, token, session, ...extra));
    SdkUtil.loginStateCb?.(isTaken ? NativeLogin.Done : NativeLogin.Dropped);
  },

  onVideoAdvertShow(): void {
    const shown = SdkUtil.rVideoAdvertShowCb;
    SdkUtil.rVideoAdvertShowCb = null;
    shown?.();
  },

  /** `state`: "0" watched to the end, "1" closed early, "2" no ad available. */
  async onVideoAdvertResult(state: string, errCode: string, provider: string): Promise<void> {
    log.info('onVideoAdvertResult:', state, errCode, provider, socketUtilsOld.getSocketIsOnline());
    const waiting = waits.in(true, 0, { text: '奖励获取中' });
    for (let look = 0; look < CHECKS; look++) {
      const isOnline = socketUtilsOld.getSocketIsOnline();
      await utils.sleep(CHECK_MS);
      if (state !== '0' || isOnline) break;
    }
    waits.out(waiting);
    // Starts the music again, which the ad has stopped.
    if (audioSwitch.getMusicIsOpen) audioSwitch.setSwitchState(0);
    AppBridge.onVideoAdvertShow();
    if (state !== '0' && state !== '1' && state !== '2') return;
    const finished = SdkUtil.rVideoAdvertCb;
    SdkUtil.rVideoAdvertCb = null;
    finished?.(state === '0', VIDEO);
    if (state === '1') {
      toast.show('视频未观看完毕，获取奖励失败');
      return;
    }
    toast.hide();
    if (state === '0') markEnd();
    else {
      toast.show('没有合适的广告，请稍后再试');
      const record = { portType: 1, moduleType: 1, errCode: Number(errCode), adOrigin: Number(provider) };
      void ErrorReport.sendErrorDot(record);
    }
  },

  /** `code`: "0" paid, "1" cancelled, "2" failed. */
  async onPayCallBack(code: string, errCode: string, origin: string): Promise<void> {
    log.info('java层支付回调：', code, errCode, origin);
    await utils.sleep(PAID_AFTER);
    const paid = purchase.onPaid;
    purchase.onPaid = null;
    if (code === '0') paid?.();
    else if (code === '1') toast.show('支付取消');
    else if (code === '2') {
      toast.show('支付失败');
      void ErrorReport.sendErrorDot({ portType: 1, moduleType: 2, errCode, payOrigin: Number(origin) });
    }
  },

  /** Runs for each purchase that the store still holds. `notify`: a screen waits for this one. */
  async onHuaWeiPayCallback(productId: string, token: string, accountFlag: string, notify: unknown): Promise<void> {
    log.info('onHuaWeiPayCallback: ', productId);
    const reply = await deliverHuawei(productId, token, accountFlag, notify);
    if (!reply || reply.status === DELIVERED) return;
    toast.show(reply.msg);
    const payOrigin = ErrorReport.origin.huawei;
    void ErrorReport.sendErrorDot({ portType: 2, moduleType: 2, errCode: reply.status, payOrigin });
  },
};

function markEnd(): void {
  const { gametype: gameType, score } = table;
  const marks = game.SCENE === Scene.Room ? { gameType, baseScore: score.baseScore, nowDot: true } : {};
  void Dot.pickDot(DotData.dotName.tv_end, '', marks);
}

apc.defineVar('AppBridge', AppBridge);
defineGlobalVar('AppBridge', AppBridge);
