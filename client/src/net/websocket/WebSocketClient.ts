// Connection to a game server: checks the session, opens the WebSocket, logs in and sends heartbeats. Reconnects
// automatically when the connection closes or a heartbeat gets no reply.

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
  /** Whether the server replied. */
  back: boolean;
  /** Id of the socket that sent the heartbeat. */
  socketID: number;
}

/** Waits for one message. Times are in ms. Undefined or -1: retries every 3000 ms, no timeout. */
export interface Waiter<Message> {
  /** Number of the expected message. */
  recv_cmd: number;
  /** Return anything but null to accept the message. */
  handle: (message: Message) => unknown;
  retry?: boolean;
  retry_timeout?: number;
  timeout?: number;
  /** Stops waiting when the connection closes. */
  session?: boolean;
  /** The timeout only runs while connected, and starts again after a reconnect. */
  lasts?: boolean;
  /** Id of a request that may be retried. The reply carries the same id and is only passed to this waiter. */
  id?: number | undefined;
}

const MAX_RECONNECTS = 15;
const RECONNECT_DELAY_MS = 1500;
const HEARTBEAT_MS = 4000;
const RETRY_MS = 3000;
const REPLY_TIMEOUT_MS = { go: 4000, other: 3000 };
const HANDSHAKE_TIMEOUT_MS = 3000;
export const HANDSHAKE_REPLY = 99_999_999;
/** After a new session is requested, the server waits this long for its connection and closes the account's other ones. */
const SESSION_WAIT_MS = 30_000;
/** Number of failed reconnects before the player is told. */
const QUIET_ATTEMPTS = 4;
const LOST = '网络连接失败,请重试';

const MAIN_SOCKET: SocketOptions = {
  host: '',
  port: '',
  needProxy: true,
  reconnectCount: MAX_RECONNECTS,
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
  /** Only its queues are used, one for each expected message number. */
  event = { onMessage: new TinyEvent<[Message]>() };
  ws = new WebSocketLiteOld();
  /** Incremented on every attempt to connect. */
  socketID = 0;
  loginTimeout = 0;
  heartbeatTimeout = 0;
  state: WebSocketClientState = WebSocketClientState.Offline;
  maxReconnectTimes = 0;
  curReconnectTimes = 0;
  /** True during an automatic reconnect, which reuses the stored options. */
  isReconnecting = false;
  /** Stops automatic reconnects. */
  isAbort = false;
  /** True while no player is logged in. */
  private isLeft = false;
  opts: SocketOptions = { ...MAIN_SOCKET };
  /** Start of the latest attempt (time of `performance.now`). */
  private dialledAt = 0;
  /** When the session expired (same clock); -Infinity if it is valid. */
  private expiredAt = Number.NEGATIVE_INFINITY;
  private heartbeatHandler?: ReturnType<typeof setInterval> | undefined;
  private heartbeatDelayHandlerForGo?: ReturnType<typeof setTimeout> | undefined;
  private reconnectHandler?: ReturnType<typeof setTimeout> | undefined;
  private beating = false;
  /** Pending waits, and whether each ends with the connection. */
  private readonly waiting = new Map<(message: null) => void, boolean>();
  private readonly numberedWaits = new Map<number, (message: Message) => void>();

  constructor() {
    this.ws.event.onMessage.on((frame) => engine.whenComplete(() => this.onReceive(frame)));
    this.ws.event.onClose.on(this.onLineClosed, this);
  }

  get isOnline(): boolean {
    return this.state === WebSocketClientState.Online;
  }

  /** True if the player is logged in but not connected. */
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
    // The attempt was cancelled by a disconnect, perhaps followed by a new attempt.
    if (attempt !== this.socketID) return { suc: false, errCode: DISCONNECTING };
    this.setState(result.suc ? WebSocketClientState.Online : WebSocketClientState.Offline);
    return result;
  }

  private storeOptions(options: SocketOptions): void {
    const reconnectCount = options.reconnectCount || MAX_RECONNECTS;
    const protocols = socketUtilsOld.getProxyContent(options.host, options.port, options.seriestype);
    this.opts = { ...options, reconnectCount, protocols };
    this.maxReconnectTimes = reconnectCount;
    this.loginTimeout = this.heartbeatTimeout = options.isForGo ? REPLY_TIMEOUT_MS.go : REPLY_TIMEOUT_MS.other;
    this.curReconnectTimes = 0;
    this.isAbort = this.isLeft = false;
  }

  /** Steps: check the session, open the socket, handshake, login. */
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

  /** Closes the connection or cancels the attempt to connect. With `abort`, there is no automatic reconnect. */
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
   * Reconnects at once, since a hand may be running. If the last attempt has only just begun, waits first, so that a server
   * that keeps closing the connection isn't flooded.
   */
  private onLineClosed(): void {
    if (!this.isOnline) return this.endSession();
    this.disconnect(false);
    this.startReconnect(Math.max(0, this.dialledAt + RECONNECT_DELAY_MS - performance.now()));
  }

  reconnect(): Promise<ConnectResult> {
    this.disconnect(true);
    return this.connect();
  }

  /** Stops waiting for replies to login and heartbeat of the old socket, so that they don't take those of the next one. */
  private endSession(): void {
    for (const [settle, isBrief] of this.waiting) if (isBrief) settle(null);
  }

  /**
   * Call at the end of a session. Drops all pending requests, since another player may log in next. Until then, new requests
   * return null at once.
   */
  forgetRequests(): void {
    this.isLeft = true;
    for (const settle of this.waiting.keys()) settle(null);
  }

  private async handShake(): Promise<boolean> {
    const waiter = { recv_cmd: HANDSHAKE_REPLY, handle: () => true, timeout: HANDSHAKE_TIMEOUT_MS };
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
      this.heartbeatDelayHandlerForGo = setTimeout(() => this._startHeartbeat(), HEARTBEAT_MS);
    } else this._startHeartbeat();
  }

  private _startHeartbeat(): void {
    void this.beat();
    this.heartbeatHandler = setInterval(() => void this.beat(), HEARTBEAT_MS);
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

  private startReconnect(after = RECONNECT_DELAY_MS): void {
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
    // This attempt was started by the retry button, which has hidden the notice.
    if (this.isAbort) this.showRetryTips();
  }

  /** Shows the network notice after several failures, and the retry button at the limit. Returns true for a main socket. */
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

  /** Checks the session. If the web API is unreachable, the connection is still attempted. */
  private async connectPHP(): Promise<boolean> {
    // The reply with the new session was lost. Asking again would look like a login on another device.
    if (performance.now() - this.expiredAt < SESSION_WAIT_MS) return this.updateHost();
    const { code, dt } = await httpSend.SendHeart(false);
    if (code !== SUCCESS || dt.status === 1) return true;
    this.expiredAt = performance.now();
    return this.updateHost();
  }

  /** The session has expired: logs in to the web API again. */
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

  /** Passes a message to the request with this id, or to the oldest one that waits for this message number. */
  protected wake(cmd: number, id: number | undefined, message: Message): void {
    if (id) this.numberedWaits.get(id)?.(message);
    else this.event.onMessage.emitQueue(String(cmd), message);
  }

  /** Sends data. With a waiter, returns the message that it accepted, or null after the timeout. */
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
        // The waiting view or the network notice has already told the player.
        if (!waits.isShown && !netTips.isShown) toast.show('数据获取中...', false);
        log.info('正在尝试获取信息');
        this.transmit(data);
      };
      const resend = retry ? setInterval(again, every === -1 ? RETRY_MS : every) : undefined;
      this.transmit(data);
    });
  }

  private transmit(data: Frame): void {
    if (typeof data === 'string') this.ws.sendStr(data);
    else this.ws.send(data);
  }
}
