// A client on this machine that talks to a game server over HTTP and WebSocket, from an IP address of its own.

import http from 'node:http';
import { WebSocket } from 'ws';
import type { Family, Message, MessageFields, MessageName, RequestName } from '#protocol/messages.ts';
import type { LoginRecord } from '#protocol/webApi.ts';
import { commandOf, readPacket, requestFrame } from '../server/messages.ts';

/** Linux only: elsewhere a machine has a single loopback address. */
export const addressOf = (number: number): string | undefined =>
  process.platform === 'linux' ? `127.0.0.${number}` : undefined;

const TIMEOUT_MS = 10_000;

export class Caller {
  /** Calls from this many addresses, starting with the one with the number `first`. */
  constructor(
    private readonly url: string,
    private readonly first = 1,
    private readonly addresses = 1,
  ) {}

  get localAddress(): string | undefined {
    return addressOf(this.first + Math.floor(Math.random() * this.addresses));
  }

  /** Returns the answer, or null if there is none. */
  call(path: string, body: string): Promise<string | null> {
    return new Promise((done) => {
      const { localAddress } = this;
      const request = http.request(new URL(path, this.url), { method: 'POST', localAddress, timeout: TIMEOUT_MS });
      request.on('response', (response) => {
        const parts: Buffer[] = [];
        response.on('data', (part: Buffer) => parts.push(part));
        response.on('end', () => done(response.statusCode === 200 ? Buffer.concat(parts).toString() : null));
        response.on('error', () => done(null));
      });
      request.on('timeout', () => request.destroy());
      request.on('error', () => done(null));
      request.end(body);
    });
  }

  async logIn(account: string): Promise<LoginRecord | null> {
    const answer = await this.call(
      '/lumo58/api.php?request=Zeruz.loginCommon888',
      `code=${encodeURIComponent(account)}`,
    );
    return answer === null ? null : (JSON.parse(answer) as { data: LoginRecord }).data;
  }

  open(path: string): Promise<WebSocket | null> {
    const { localAddress } = this;
    const socket = new WebSocket(this.url.replace('http', 'ws') + path, { localAddress });
    return new Promise((done) => {
      socket.on('open', () => done(socket));
      socket.on('error', () => done(null));
      socket.on('close', () => done(null));
    });
  }

  /** Logs in and connects to the lobby. Null if that fails. */
  async arrive(account: string): Promise<Line | null> {
    const login = await this.logIn(account);
    const socket = login && (await this.open('game'));
    if (!socket) return null;
    const line = new Line(socket, login);
    line.send('qecom', 'C2S_Login', { uid: line.uid, key: login.mkey });
    return (await line.hear('common', 'S2C_USER_INFO')) && line;
  }
}

export class Line {
  private readonly heard = new Map<string, unknown>();
  private readonly waiting = new Map<string, (data: unknown) => void>();

  constructor(
    readonly socket: WebSocket,
    readonly login: LoginRecord,
  ) {
    socket.on('message', (frame: Buffer) => {
      const { cmd, body } = readPacket(frame.subarray(2));
      const { family, name, type } = commandOf(cmd)!;
      const key = `${family} ${name}`;
      const data = type.decode(body);
      this.heard.set(key, data);
      this.waiting.get(key)?.(data);
    });
  }

  get uid(): number {
    return this.login.info.uid;
  }

  get isOpen(): boolean {
    return this.socket.readyState === this.socket.OPEN;
  }

  send<F extends Family, N extends RequestName<F>>(family: F, name: N, fields: MessageFields<F, N>): void {
    if (this.isOpen) this.socket.send(requestFrame(family, name, fields));
  }

  last<F extends Family, N extends MessageName<F>>(family: F, name: N): Message<F, N> | undefined {
    return this.heard.get(`${family} ${name}`) as Message<F, N> | undefined;
  }

  /** Waits for the next message of this name. Null after the timeout. */
  hear<F extends Family, N extends MessageName<F>>(family: F, name: N, ms = TIMEOUT_MS): Promise<Message<F, N> | null> {
    const key = `${family} ${name}`;
    return new Promise((done) => {
      const end = (data: unknown): void => {
        clearTimeout(timer);
        this.waiting.delete(key);
        done(data as Message<F, N> | null);
      };
      const timer = setTimeout(() => end(null), ms);
      this.waiting.set(key, end);
    });
  }
}
