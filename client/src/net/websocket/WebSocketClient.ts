// The life of a connection to a game server: the session is checked, the socket opened, the player logged in, and from
// then on a heartbeat tells whether anybody is still there. Who hears that the line has closed doesn't wait for it.

import { engine } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { TinyEvent } from '#client/framework/event/tiny-event.ts';
import { netTips } from '#client/framework/nettips/net-tips.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { logger } from '#engine/log.ts';
import type { Frame } from '#protocol/link.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { endSession } from '../../common/session.ts';
import { ErrorReport } from '../../framework/report/ErrorReport.ts';
import { ChannelType } from '../../framework/sdk/base/enums/type.ts';
import { login } from '../../framework/sdk/login/login-entry.ts';
import { httpSend } from '../http/HttpSend.ts';
import { SocketKey, type SocketOptions, socketUtilsOld } from './SocketUtils.ts';
import { WebSocketLiteOld } from './WebSocketLiteOld.ts';

const log = logger('socket');

export const WebSocketClientState = { Offline: 0, Online: 1, Connecing: 2, DisConnecting: 3 } as const;
export type WebSocketClientState = (typeof WebSocketClientState)[keyof typeof WebSocketClientState];

export interface ConnectResult {
  suc: boolean;
  errCode: number;
  errMsg?: string;
}

export interface Heartbeat {
  /** A reply came. */
  back: boolean;
  /** The socket that the beat was sent on. */
  socketID: number;
}

/** Waits for one message. Times are milliseconds; absent or -1: 3000 between resends, no time-out. */
export interface Waiter<Message> {
  /** The number of the awaited message. */
  recv_cmd: number;
  /** Anything but null accepts the message. */
  handle: (message: Message) => unknown;
  retry?: boolean;
  retry_timeout?: number;
  timeout?: number;
  /** Ends with the connection. */
  session?: boolean;
  /** `timeout` runs only while there is a connection, and starts anew after a reconnect. */
  lasts?: boolean;
  /** Of a request that may be sent again: its reply carries it too, and wakes nobody else. */
  id?: number | undefined;
}

const RECONNECTS = 15;
const RECONNECT_AFTER = 1500;
const BEAT_EVERY = 4000;
const RESEND_EVERY = 3000;
const REPLY_WITHIN = { go: 4000, other: 3000 };
const HANDSHAKE_WITHIN = 3000;
export const HANDSHAKE_REPLY = 99_999_999;
/** So long the server waits for who has asked for a session, and sends all others of his account away. */
const AWAITED = 30_000;
/** Failed attempts before the player hears of them. */
const QUIET_ATTEMPTS = 4;
const LOST = '网络连接失败,请重试';

const MAIN_SOCKET: SocketOptions = {
  host: '',
  port: '',
  needProxy: true,
  reconnectCount: RECONNECTS,
  isNeedUpdateAssets: true,
  seriestype: 1,
  scoketKey: SocketKey.main,
  isForGo: false,
};
const mainSocketOptions = (): SocketOptions => ({
  ...MAIN_SOCKET,
  host: sys.Host,
  port: String(sys.Port),
  needProxy: sys.NeedProxy,
});

const ALREADY_ONLINE = 1;
const CONNECTING = -2;
const DISCONNECTING = -3;

export abstract class WebSocketClient<Message> {
  /** Used by its queues only: one for each awaited number. */
  event = { onMessage: new TinyEvent<[Message]>() };
  ws = new WebSocketLiteOld();
  /** Rises with every attempt. */
  socketID = 0;
  loginTimeout = 0;
  heartbeatTimeout = 0;
  state: WebSocketClientState = WebSocketClientState.Offline;
  maxReconnectTimes = 0;
  curReconnectTimes = 0;
  /** True while an automatic attempt takes the stored options. */
  isReconnecting = false;
  /** No automatic attempt follows. */
  isAbort = false;
  /** Nobody is logged in. */
  private isLeft = false;
  opts: SocketOptions = { ...MAIN_SOCKET };
  /** When the latest attempt began, on the clock of `performance`. */
  private dialledAt = 0;
  /** When the session was found to have expired, on the same clock, until there is a new one. */
  private expiredAt = Number.NEGATIVE_INFINITY;
  private heartbeatHandler?: ReturnType<typeof setInterval> | undefined;
  private heartbeatDelayHandlerForGo?: ReturnType<typeof setTimeout> | undefined;
  private reconnectHandler?: ReturnType<typeof setTimeout> | undefined;
  private beating = false;
  /** Who waits for a message, and whether the end of the connection ends that. */
  private readonly waiting = new Map<(message: null) => void, boolean>();
  private readonly numberedWaits = new Map<number, (message: Message) => void>();

  constructor() {
    this.ws.event.onMessage.on((frame) => engine.whenComplete(() => this.onReceive(frame)));
    this.ws.event.onClose.on(this.onLineClosed, this);
  }

  get isOnline(): boolean {
    return this.state === WebSocketClientState.Online;
  }

  /** The player is logged in, and the connection has to come back. */
  get isCut(): boolean {
    return !this.isOnline && !this.isLeft;
  }

  abstract onReceive(frame: Frame): void;
  abstract login(): Promise<ConnectResult>;
  abstract heart(socketID: number): Promise<Heartbeat>;

  async connect(options?: SocketOptions): Promise<ConnectResult> {
    if (this.state === WebSocketClientState.Online) {
      log.info('请勿尝试在已连接上的情况下进行连接');
      return { suc: true, errCode: ALREADY_ONLINE };
    }
    if (this.state === WebSocketClientState.Connecing) return { suc: false, errCode: CONNECTING };
    this.setState(WebSocketClientState.Connecing);
    if (!this.isReconnecting) this.storeOptions(options ?? mainSocketOptions());
    this.stopHeartbeat();
    this.stopReconnect();
    this.endSession();
    socketUtilsOld.requetId = 0;
    this.dialledAt = performance.now();
    const attempt = ++this.socketID;
    const result = await this.attempt(() => attempt === this.socketID);
    // Somebody disconnected meanwhile, and perhaps connects anew.
    if (attempt !== this.socketID) return { suc: false, errCode: DISCONNECTING };
    this.setState(result.suc ? WebSocketClientState.Online : WebSocketClientState.Offline);
    return result;
  }

  private storeOptions(options: SocketOptions): void {
    const reconnectCount = options.reconnectCount || RECONNECTS;
    const protocols = socketUtilsOld.getProxyContent(options.host, options.port, options.seriestype);
    this.opts = { ...options, reconnectCount, protocols };
    this.maxReconnectTimes = reconnectCount;
    this.loginTimeout = this.heartbeatTimeout = options.isForGo ? REPLY_WITHIN.go : REPLY_WITHIN.other;
    this.curReconnectTimes = 0;
    this.isAbort = this.isLeft = false;
  }

  /** Session, socket, handshake, login. */
  private async attempt(goesOn: () => boolean): Promise<ConnectResult> {
    const { noPassPHP, socketFail, handShakeFail } = ErrorReport.customErrCode;
    if (!(await this.connectPHP())) {
      log.warn('php 登录校验不通过');
      return { suc: false, errCode: noPassPHP };
    }
    if (!goesOn()) return { suc: false, errCode: DISCONNECTING };
    const { host, protocols, scoketKey, isForGo } = this.opts;
    this.opts.needProxy = sys.NeedProxy;
    if (!(await this.ws.connect(host, this.opts.needProxy ? protocols : undefined))) {
      log.info(`${scoketKey} 连接失败`);
      return { suc: false, errCode: socketFail };
    }
    if (isForGo && !(await this.handShake())) return { suc: false, errCode: handShakeFail };
    return this.login();
  }

  /** Ends the connection, or the attempt that runs. With `abort` no automatic attempt follows. */
  disconnect(abort = true): void {
    this.isAbort = abort;
    if (abort) this.stopReconnect();
    if (this.state === WebSocketClientState.Offline) return;
    log.info(`${abort ? '主动' : ''}断开socket:`, this.opts.scoketKey, 'socket id:', this.socketID);
    if (this.state === WebSocketClientState.Connecing) this.socketID++;
    this.endSession();
    this.stopHeartbeat();
    this.stopReconnect();
    this.setState(WebSocketClientState.Offline);
    this.ws.close();
  }

  /**
   * A hand goes on meanwhile, so the line is taken up again at once, but for one that the server drops as soon as it is
   * open. During an attempt, nobody answers the login any more.
   */
  private onLineClosed(): void {
    if (!this.isOnline) return this.endSession();
    this.disconnect(false);
    this.startReconnect(Math.max(0, this.dialledAt + RECONNECT_AFTER - performance.now()));
  }

  reconnect(): Promise<ConnectResult> {
    this.disconnect(true);
    return this.connect();
  }

  /** Login and heartbeat of the last socket get no answer any more, and must not take that of the next one. */
  private endSession(): void {
    for (const [settle, isBrief] of this.waiting) if (isBrief) settle(null);
  }

  /**
   * The login has ended. What it still asked for is not sent again, since somebody else may log in now. Whoever asks
   * before that hears at once that there is no answer.
   */
  forgetRequests(): void {
    this.isLeft = true;
    for (const settle of this.waiting.keys()) settle(null);
  }

  private async handShake(): Promise<boolean> {
    const waiter = { recv_cmd: HANDSHAKE_REPLY, handle: () => true, timeout: HANDSHAKE_WITHIN };
    if (!(await this.send(socketUtilsOld.handShake(), waiter))) {
      log.info('握手失败');
      return false;
    }
    void this.send(socketUtilsOld.handShakeAsk());
    return true;
  }

  private setState(state: WebSocketClientState): void {
    this.state = state;
    const { AllSocketState, socketMainList } = socketUtilsOld;
    const { scoketKey } = this.opts;
    const note = (online: boolean): void => {
      AllSocketState[scoketKey] = online;
      log.info('更新socket', scoketKey, '状态为', online);
    };
    if (state === WebSocketClientState.Offline) {
      if (socketMainList[scoketKey]) note(false);
      if (!this.isAbort) this.startReconnect();
    } else if (state === WebSocketClientState.Online) {
      this.curReconnectTimes = 0;
      this.startHeartbeat();
      note(true);
      if (socketMainList[scoketKey] && socketUtilsOld.getSocketIsOnline()) netTips.hide();
    }
  }

  private stopHeartbeat(): void {
    clearInterval(this.heartbeatHandler);
    clearTimeout(this.heartbeatDelayHandlerForGo);
  }

  private startHeartbeat(): void {
    this.stopHeartbeat();
    this.beating = false;
    if (this.opts.isForGo) {
      this.heartbeatDelayHandlerForGo = setTimeout(() => this._startHeartbeat(), BEAT_EVERY);
    } else this._startHeartbeat();
  }

  private _startHeartbeat(): void {
    void this.beat();
    this.heartbeatHandler = setInterval(() => void this.beat(), BEAT_EVERY);
  }

  private async beat(): Promise<void> {
    if (this.beating) return;
    this.beating = true;
    const { back, socketID } = await this.heart(this.socketID);
    if (socketID !== this.socketID) {
      if (!back) log.error('当前socketId:', socketID, '对象已关闭,不再执行重试');
      return;
    }
    this.beating = false;
    if (back || !this.isOnline) return;
    log.info(`${this.opts.scoketKey} 心跳包未接收到，关闭socket`);
    this.disconnect(false);
  }

  private stopReconnect(): void {
    clearTimeout(this.reconnectHandler);
  }

  private startReconnect(after = RECONNECT_AFTER): void {
    this.stopReconnect();
    this.reconnectHandler = setTimeout(() => void this._reconnect(), after);
  }

  private async _reconnect(): Promise<void> {
    if (this.isOnline || this.isAbort || this.state === WebSocketClientState.Connecing) return;
    const { scoketKey } = this.opts;
    log.warn('[WebSocketClient]:', scoketKey, ' 重新发起连接');
    const isMain = this.handleNetTips();
    const count = ++this.curReconnectTimes;
    this.isReconnecting = true;
    const connecting = this.connect();
    this.isReconnecting = false;
    const { suc, errCode } = await connecting;
    if (suc || errCode === CONNECTING || errCode === DISCONNECTING) return;
    if (!isMain || count < this.maxReconnectTimes) return;
    void ErrorReport.sendErrorDot({ portType: 3, moduleType: 3, errCode });
    // The retry button hid the tips when it started this attempt.
    if (this.isAbort) this.showRetryTips();
  }

  /** Tells the player, by how often it failed. The last automatic attempt is still made. True for a main socket. */
  private handleNetTips(): boolean {
    const { scoketKey } = this.opts;
    const atLimit = this.curReconnectTimes >= this.maxReconnectTimes;
    if (!socketUtilsOld.socketMainList[scoketKey]) {
      if (atLimit) {
        this.isAbort = true;
        log.warn('[WebSocketClient]:', scoketKey, ' 连接次数已达上限，停止连接');
      }
      return false;
    }
    if (atLimit) {
      this.disconnect();
      this.showRetryTips();
    } else if (this.curReconnectTimes >= QUIET_ATTEMPTS) netTips.show({ level: 1 });
    return true;
  }

  private showRetryTips(): void {
    const btnCb = (): void => {
      if (this.state !== WebSocketClientState.Offline) return;
      this.isAbort = false;
      void this._reconnect();
    };
    netTips.show({ level: 2, text: LOST, btnCb });
  }

  /** A web API that cannot be reached does not stop the game connection. */
  private async connectPHP(): Promise<boolean> {
    // The answer with the new one was lost: to the server that is somebody who is about to play elsewhere.
    if (performance.now() - this.expiredAt < AWAITED) return this.updateHost();
    const { code, dt } = await httpSend.SendHeart(false);
    if (code !== SUCCESS || dt.status === 1) return true;
    this.expiredAt = performance.now();
    return this.updateHost();
  }

  /** The session has expired: log in to the web API once more. */
  private async updateHost(): Promise<boolean> {
    if (game.PFID === ChannelType.Ksong) {
      toast.show('登录状态已过期');
      this.isAbort = true;
      endSession();
      return false;
    }
    const { state } = await login.ins.phpLogin({ connect: 1 });
    if (state === 0) this.expiredAt = Number.NEGATIVE_INFINITY;
    const { scoketKey, host } = this.opts;
    this.opts.host =
      scoketKey === SocketKey.main ? sys.Host : (socketUtilsOld.getSocketConfig(scoketKey)?.host ?? host);
    return state === 0;
  }

  /** Wakes the request with this number, or else the oldest one that waits for the message. */
  protected wake(cmd: number, id: number | undefined, message: Message): void {
    if (id) this.numberedWaits.get(id)?.(message);
    else this.event.onMessage.emitQueue(String(cmd), message);
  }

  /** Sends the data and, with a waiter, answers the message that it accepted; null when none came. */
  send(data: Frame, waiter?: Waiter<Message>): Promise<Message | null> {
    if (!waiter) {
      this.transmit(data);
      return Promise.resolve(null);
    }
    if (this.isLeft) return Promise.resolve(null);
    const { recv_cmd, handle, retry, retry_timeout: every = -1, timeout = -1 } = waiter;
    const key = String(recv_cmd);
    return new Promise((resolve) => {
      const settle = (message: Message | null): void => {
        clearTimeout(deadline);
        clearInterval(resend);
        this.event.onMessage.offForQueue(receive, key);
        this.waiting.delete(settle);
        if (waiter.id) this.numberedWaits.delete(waiter.id);
        resolve(message);
      };
      const receive = (message: Message): void => settle(handle(message) === null ? null : message);
      this.event.onMessage.onQueue(receive, key);
      this.waiting.set(settle, waiter.session === true);
      if (waiter.id) this.numberedWaits.set(waiter.id, receive);
      let deadline: ReturnType<typeof setTimeout> | undefined;
      const wait = (): void => {
        const { socketID } = this;
        const expire = (): void =>
          waiter.lasts && !(this.isOnline && socketID === this.socketID) ? wait() : settle(null);
        deadline = setTimeout(expire, timeout);
      };
      if (timeout !== -1) wait();
      const again = (): void => {
        // The waiting view and the network notice say it already.
        if (!waits.isShown && !netTips.isShown) toast.show('数据获取中...', false);
        log.info('正在尝试获取信息');
        this.transmit(data);
      };
      const resend = retry ? setInterval(again, every === -1 ? RESEND_EVERY : every) : undefined;
      this.transmit(data);
    });
  }

  private transmit(data: Frame): void {
    if (typeof data === 'string') this.ws.sendStr(data);
    else this.ws.send(data);
  }
}
