import { TinyEvent } from '#client/framework/event/tiny-event.ts';
import { logger } from '#engine/log.ts';
import type { Frame, Link } from '#protocol/link.ts';
import { links } from './openLink.ts';

const log = logger('socket');

export const SocketState = { close: 0, connecting: 1, connected: 2 } as const;
export type SocketState = (typeof SocketState)[keyof typeof SocketState];

export interface CloseReason {
  code: number;
  reason: string;
  wasClean: boolean;
}
const CLOSED_HERE: CloseReason = { code: 99999, reason: 'close timeout', wasClean: false };
const CLOSED_THERE: CloseReason = { code: 1006, reason: '', wasClean: false };

/** Wraps a WebSocket and reports through events. Only one socket is open at a time. */
export class WebSocketLiteOld {
  socket: Link | null = null;
  /** URL of the last socket. */
  host = '';
  /** True after a close until the next socket opens. Nothing is sent meanwhile. */
  socketOut = false;
  event = {
    onOpen: new TinyEvent(),
    onClose: new TinyEvent<[CloseReason]>(),
    onError: new TinyEvent<[unknown]>(),
    onMessage: new TinyEvent<[Frame]>(),
    /** Emitted after every close and every error. */
    onReconnet: new TinyEvent(),
  };
  private opened = false;
  private connect_promise: Promise<boolean> | null = null;

  get state(): SocketState {
    if (!this.socket) return SocketState.close;
    return this.opened ? SocketState.connected : SocketState.connecting;
  }

  private onSocketOpen(): void {
    this.opened = true;
    this.event.onOpen.emit();
  }

  private onMessage(frame: Frame): void {
    this.event.onMessage.emit(frame);
  }

  private onSocketClose(reason: CloseReason): void {
    log.info('scoket_onClose', reason);
    this.drop();
    this.event.onClose.emit(reason);
    this.lose();
  }

  private onSocketError(error: unknown): void {
    log.info('scoket_onError', error);
    this.drop();
    this.event.onError.emit(error);
    this.lose();
  }

  private drop(): void {
    if (this.socket) this.socket.onOpen = this.socket.onMessage = this.socket.onClose = null;
    this.socket = null;
    this.opened = false;
  }

  private lose(): void {
    this.socketOut = true;
    this.event.onReconnet.emit();
  }

  /** Resolves with true when the socket is open. Further calls during the attempt return the same promise. */
  connect(url: string, protocols?: string, timeout = 6000): Promise<boolean> {
    if (this.connect_promise) return this.connect_promise;
    this.close();
    let settled = false;
    const answer = new Promise<boolean>((resolve) => {
      const settle = (open: boolean): void => {
        settled = true;
        clearTimeout(timer);
        this.event.onOpen.off(opened);
        this.event.onClose.off(failed);
        this.event.onError.off(failed);
        this.connect_promise = null;
        resolve(open);
      };
      const opened = (): void => {
        this.socketOut = false;
        settle(true);
      };
      const failed = (): void => settle(false);
      const timer = setTimeout(() => {
        log.warn('建立链接发生超时');
        settle(false);
        this.close();
      }, timeout);
      this.event.onOpen.on(opened);
      this.event.onClose.on(failed);
      this.event.onError.on(failed);
      this.open(url, protocols);
      if (!this.socket && !settled) settle(false);
    });
    this.connect_promise = settled ? null : answer;
    return answer;
  }

  private open(url: string, protocols?: string): void {
    // Hide the query: the customer service's URL contains the session key.
    log.info('发起连接域名', url.replace(/\?.*/, '?***'));
    if (!url) return;
    try {
      const socket = links.open(url, protocols);
      this.socket = socket;
      this.host = url;
      socket.onOpen = () => this.onSocketOpen();
      socket.onMessage = (frame) => this.onMessage(frame);
      socket.onClose = () => this.onSocketClose(CLOSED_THERE);
    } catch (error) {
      this.onSocketError(error);
    }
  }

  close(): void {
    const { socket } = this;
    if (!socket) return;
    this.onSocketClose(CLOSED_HERE);
    socket.close();
  }

  send(bytes: Uint8Array): void {
    this.transmit(bytes);
  }

  sendStr(text: string): void {
    this.transmit(text);
  }

  private transmit(frame: Frame): void {
    if (this.state === SocketState.connected && !this.socketOut) this.socket!.send(frame);
  }
}
