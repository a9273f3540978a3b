// The game's side of the game server: frames in, messages out. A message runs its push handler first and then wakes the
// request that waits for it, so the code after `await sendSync(...)` finds the models up to date.

import { assets, engine } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { http } from '#client/framework/net/http/http-manager.ts';
import { orders } from '#client/framework/net/orders.ts';
import { logger } from '#engine/log.ts';
import type { CommandTable, MessageClass } from '#protocol/game.ts';
import type { Frame } from '#protocol/link.ts';
import type { Family, Message, MessageFields, MessageName, RequestName } from '#protocol/messages.ts';
import { PUSH_GROUP } from '#protocol/numbers.ts';
import { HANDSHAKE, HEARTBEAT_REPLY, socketUtilsOld, type Unwrapped } from './SocketUtils.ts';
import { type ConnectResult, HANDSHAKE_REPLY, type Heartbeat, WebSocketClient } from './WebSocketClient.ts';

const log = logger('socket');

declare global {
  interface ApcMembers {
    mainSocket: TovrakSocketClient;
  }
}

/** Names a message by its family and its name. */
export type MessageRef<F extends Family = Family, N extends MessageName<F> = MessageName<F>> = readonly [F, N];

export interface MessageRecord<Data = unknown> {
  /** Missing when the frame made no sense. */
  cmd_number?: number;
  data: Data;
  /** Of the request that it answers, when that may be sent again. */
  id?: number;
}

/** Milliseconds; 0 counts as absent. */
export interface SendOptions {
  timeout?: number;
  retry?: boolean;
  retry_interval?: number;
  /** Asked for once more after silence, it is the same request. */
  isOrder?: boolean;
  /** An order that nobody tapped for: the player doesn't see that it is under way. */
  silent?: boolean;
}
/** Its answer comes also after a cut line. */
export const READ: SendOptions = { timeout: 20_000, retry: true, retry_interval: 2500 };
/** For what the server must not grant twice and the player must not lose. */
export const CLAIM: SendOptions = { ...READ, isOrder: true };

type AnyRef = readonly [family: string, name: string];
type PushHandler = (record: MessageRecord<never>) => void;
interface Creator {
  /** Made when it is first read, which takes a while. */
  readonly type: MessageClass | undefined;
  code: number | undefined;
}
interface Decoder {
  type: MessageClass | undefined;
  name: string;
}

const REPLY_WITHIN = 3000;
const LOGOUT_WITHIN = 2000;
/** Requests that may be sent again are numbered, from a random start so that two runs never share a number. */
const IDS_OF_A_RUN = 2 ** 20;
const RUNS = 2 ** 32;
/** Answers, of which copies may still come. */
const REMEMBERED = 100;

export class TovrakSocketClient extends WebSocketClient<MessageRecord> {
  /** Command number to push handler, one each. */
  processingCenter = new Map<number, PushHandler>();
  private readonly creators = new Map<string, Map<string, Creator>>();
  private readonly decoders = new Map<number, Decoder>();
  private readonly applied = new Set<string>();
  /** The last push that may come again. */
  private lastPush = 0;
  private requestId = Math.floor(Math.random() * RUNS) * IDS_OF_A_RUN;

  onReceive(frame: Frame): void {
    const record = this._decodeData(frame);
    if (!record) return;
    const { cmd_number } = record;
    if (game.SOCKET_LOG_OPEN && cmd_number !== HEARTBEAT_REPLY) logFrame('[Socket Recv]', record);
    if (cmd_number === undefined || this.isRepeated(record)) return;
    try {
      this.processingCenter.get(cmd_number)?.(record as MessageRecord<never>);
    } catch (error) {
      // A message that makes no sense to the models leaves the connection and the waiting request alone.
      engine.onError(error, 'listener');
    }
    if (cmd_number === HANDSHAKE && this.opts.isForGo) {
      record.cmd_number = HANDSHAKE_REPLY;
      record.data = socketUtilsOld.handShakeParse(frame as Uint8Array);
    }
    this.wake(record.cmd_number!, record.id, record);
  }

  /**
   * A request that went out twice is answered twice, and counts once: the models take the first answer, also one that
   * comes after the request has given up.
   */
  private isRepeated({ cmd_number, id }: MessageRecord): boolean {
    if (!id) return false;
    if (id < 0) return this.isKnownPush(id);
    const answer = `${id} ${cmd_number}`;
    if (this.applied.has(answer)) return true;
    this.applied.add(answer);
    orders.close(String(id));
    if (this.applied.size > REMEMBERED) this.applied.delete(this.applied.values().next().value!);
    return false;
  }

  /** The server does not know what was lost with the line, and tells the end of a hand again. */
  private isKnownPush(id: number): boolean {
    const isSameGroup = Math.ceil(id / PUSH_GROUP) === Math.ceil(this.lastPush / PUSH_GROUP);
    if (isSameGroup && id >= this.lastPush) return true;
    this.lastPush = id;
    return false;
  }

  /** Null when the frame is to be dropped. */
  _decodeData(frame: Frame): MessageRecord | null {
    let name = '';
    try {
      if (typeof frame === 'string') throw new TypeError('a text frame');
      const { cmd, body, id } = this.opts.isForGo ? this._decodeDataOfGo(frame) : this._decodeDataOfLua(frame);
      if (cmd === HANDSHAKE) return { cmd_number: cmd, data: null };
      const decoder = this._getProtoDecoderAndName(cmd ?? 0);
      if (!decoder) {
        log.error('[TovrakClient] 解包错误，命令：', cmd, '无对应的协议名');
        return null;
      }
      ({ name } = decoder);
      if (!decoder.type) {
        log.error('[TovrakClient] 解包错误，命令号：', cmd, name, '无对应的协议');
        return null;
      }
      const record: MessageRecord = { cmd_number: cmd!, data: decoder.type.decode(body ?? new Uint8Array(0)) };
      if (id) record.id = id;
      return record;
    } catch (error) {
      log.error('[TovrakClient] 解包错误', name, error);
      return { data: null };
    }
  }

  _decodeDataOfGo(frame: Uint8Array): Unwrapped {
    return socketUtilsOld.scoketDecodeDataForGo(frame);
  }

  _decodeDataOfLua(frame: Uint8Array): Unwrapped {
    return socketUtilsOld.socketDecodeData(frame);
  }

  /** The first family that knows the number has it. What was found once stays. */
  _getProtoDecoderAndName(cmd: number): Decoder | null {
    const known = this.decoders.get(cmd);
    if (known) return known;
    for (const family of Object.keys(apc.protos!)) {
      const space = apc.protos![family]!();
      const name = space && apc.cmdnames!.map((key) => (space[key] as CommandTable | undefined)?.[cmd]).find(Boolean);
      if (!name) continue;
      const decoder = { type: space[name] as MessageClass | undefined, name };
      this.decoders.set(cmd, decoder);
      return decoder;
    }
    return null;
  }

  _getProtoCreatorAndCode([family, name]: AnyRef): Creator {
    const known = this.creators.get(family)?.get(name);
    if (known) return known;
    const space = Object.hasOwn(apc.protos!, family) ? apc.protos![family]!() : undefined;
    if (!space) return { type: undefined, code: undefined };
    const code = apc.cmdnames!.map((key) => (space[key] as CommandTable | undefined)?.[name]).find(Boolean);
    const creator = {
      get type() {
        return space[name] as MessageClass | undefined;
      },
      code,
    };
    if (!this.creators.has(family)) this.creators.set(family, new Map());
    this.creators.get(family)!.set(name, creator);
    return creator;
  }

  /** The request's number and frame; null when it is none. `id` marks a request that may be sent again. */
  encodeData(request: AnyRef, fields?: object | null, id?: number): { cmdCode: number; enData: Uint8Array } | null {
    const { type, code } = this._getProtoCreatorAndCode(request);
    if (!type) {
      log.error('[TovrakClient] 编包错误，命令：', request, '无对应的协议');
      return null;
    }
    if (!code) {
      log.error('[TovrakClient] 编包错误，命令：', request, '无对应的协议号');
      return null;
    }
    try {
      const enData = this.opts.isForGo
        ? socketUtilsOld.scoketEncodeDataForGo(code, type, fields ?? {})
        : socketUtilsOld.scoketEncodeData(code, type, fields ?? {}, id);
      return { cmdCode: code, enData };
    } catch (error) {
      log.error('[TovrakClient] 编包错误', request, error);
      return null;
    }
  }

  /** Sends a request and answers its reply, or null when none came in time. Never throws. */
  async sendSync<F extends Family, N extends RequestName<F>, G extends Family, M extends MessageName<G>>(
    request: readonly [F, N],
    fields: MessageFields<F, N> | null,
    replies: readonly [G, M] | readonly (readonly [G, M])[],
    options: SendOptions = {},
  ): Promise<MessageRecord<Message<G, M>> | null> {
    const expected = (typeof replies[0] === 'string' ? [replies] : replies) as AnyRef[];
    return this.request(request, fields as object | null, expected, options) as Promise<MessageRecord<
      Message<G, M>
    > | null>;
  }

  private async request(
    request: AnyRef,
    fields: object | null,
    replies: AnyRef[],
    { timeout, retry = false, retry_interval, isOrder = false, silent }: SendOptions,
    session = false,
  ): Promise<MessageRecord | null> {
    if (request[1] !== 'C2S_SysHeartBeat' && game.SOCKET_LOG_OPEN)
      logFrame('[Socket Send]', request, withoutKey(fields));
    const codes = replies.map((reply) => this._getProtoCreatorAndCode(reply).code);
    const send = async (number?: string): Promise<MessageRecord | null> => {
      const id = number ? Number(number) : undefined;
      const packet = this.encodeData(request, fields, id);
      if (!packet || codes[0] === undefined) return null;
      return this.send(packet.enData, {
        recv_cmd: codes[0],
        handle: (record) => (codes.includes(record.cmd_number) ? record : null),
        retry,
        retry_timeout: retry_interval || REPLY_WITHIN,
        timeout: timeout || REPLY_WITHIN,
        session,
        lasts: isOrder,
        id,
      });
    };
    const fresh = (): string => String(++this.requestId);
    if (isOrder) return orders.claim(JSON.stringify([request, fields]), fresh, send, silent);
    return send(retry ? fresh() : undefined);
  }

  /** Hears every message of this name. A later handler replaces the earlier one. */
  createPcc<F extends Family, N extends MessageName<F>>(
    family: F,
    name: N,
    handler: (record: MessageRecord<Message<F, N>>) => void,
  ): void {
    const { code } = this._getProtoCreatorAndCode([family, name]);
    if (code !== undefined) this.processingCenter.set(code, handler as PushHandler);
  }

  /**
   * Makes ready, one by one, what it takes to read the pushes that somebody hears. Many of them come at once after the
   * login, and the first of each kind takes many times as long as the others.
   */
  async learnPushes(goesOn: () => boolean): Promise<void> {
    for (const cmd of this.processingCenter.keys()) {
      // A timer would rest for some milliseconds each time.
      await assets.host.pause?.();
      if (!goesOn()) return;
      this._getProtoDecoderAndName(cmd)?.type?.decode(new Uint8Array(0));
    }
  }

  /** With a handler only as long as no later one has taken its place. */
  uninstallPcc<F extends Family>(family: F, name: MessageName<F>, handler?: PushHandler): void {
    const { code } = this._getProtoCreatorAndCode([family, name]);
    if (code === undefined) return;
    if (!handler || this.processingCenter.get(code) === handler) this.processingCenter.delete(code);
  }

  async login(): Promise<ConnectResult> {
    const fields: MessageFields<'qecom', 'C2S_Login'> = {
      uid: user.uid,
      key: sys.session,
      pfid: game.PFID,
      version: game.VERSION,
      usid: game.USID,
      sex: user.usex,
      head: user.uface,
      name: user.uname,
      deviceid: game.deviceID,
    };
    const options = { timeout: this.loginTimeout };
    const reply = await this.request(['qecom', 'C2S_Login'], fields, [['qecom', 'S2C_Login']], options, true);
    const data = reply?.data as Message<'qecom', 'S2C_Login'> | null | undefined;
    if (data?.success) return { suc: true, errCode: data.errCode, errMsg: '' };
    log.error('登录异常:', data);
    return { suc: false, errCode: data ? data.errCode : -1, errMsg: data?.errMsg ?? '' };
  }

  async heart(socketID: number): Promise<Heartbeat> {
    const options = { timeout: this.heartbeatTimeout };
    const beat = ['qecom', 'C2S_SysHeartBeat'] as const;
    const reply = await this.request(beat, null, [['qecom', 'S2C_SysHeartBeat']], options, true);
    if (!reply) log.error(this.opts.scoketKey, ':心跳失败 socket id :', this.socketID);
    return { back: reply !== null, socketID };
  }

  /** True when the server heard of it. */
  async manorLogOut(): Promise<boolean> {
    const options = { timeout: LOGOUT_WITHIN };
    return (await this.sendSync(['qecom', 'C2S_Logout'], null, ['qecom', 'S2C_Logout'], options)) !== null;
  }
}

/** The native consoles show objects as text only. */
function logFrame(label: string, ...values: unknown[]): void {
  log.info(label, ...(game.ISAPP === 1 ? values.map((value) => JSON.stringify(value)) : values));
}

function withoutKey(fields: object | null): object | null {
  return fields && 'key' in fields ? { ...fields, key: '***' } : fields;
}

export let mainSocket = new TovrakSocketClient();

apc.define('mainSocket', { get: () => mainSocket, set: (value) => (mainSocket = value) });

http.isCut = () => mainSocket.isCut;
