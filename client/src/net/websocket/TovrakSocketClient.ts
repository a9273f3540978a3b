// Sends and receives messages of the game server. Requests have a timeout; reads and claims are retried until answered, also
// after a reconnect. Claims are idempotent by their id, and duplicate replies are dropped. For each received message, the
// push handler runs first and then the waiting request continues, so code after `await sendSync(...)` finds the models up to
// date.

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

/** Family and name of a message. */
export type MessageRef<F extends Family = Family, N extends MessageName<F> = MessageName<F>> = readonly [F, N];

export interface MessageRecord<Data = unknown> {
  /** Undefined if the frame couldn't be decoded. */
  cmd_number?: number;
  data: Data;
  /** Id of the request that it answers, if that may be retried. */
  id?: number;
}

/** Times in ms; 0 counts as undefined. */
export interface SendOptions {
  timeout?: number;
  retry?: boolean;
  retry_interval?: number;
  /** Idempotent: a retry carries the same request id, so the server executes it once. */
  isOrder?: boolean;
  /** The player didn't start this claim, so no waiting view is shown. */
  silent?: boolean;
}
/** For reading data: retried until answered, also after a reconnect. */
export const READ: SendOptions = { timeout: 20_000, retry: true, retry_interval: 2500 };
/** For claims such as purchases and rewards: retried across reconnects and granted only once. */
export const CLAIM: SendOptions = { ...READ, isOrder: true };

type AnyRef = readonly [family: string, name: string];
type PushHandler = (record: MessageRecord<never>) => void;
interface Creator {
  /** Created when first read, since that takes time. */
  readonly type: MessageClass | undefined;
  code: number | undefined;
}
interface Decoder {
  type: MessageClass | undefined;
  name: string;
}

const REPLY_TIMEOUT_MS = 3000;
const LOGOUT_TIMEOUT_MS = 2000;
/** Ids of requests that may be retried start at a random number, so that two runs never use the same id. */
const IDS_PER_RUN = 2 ** 20;
const RUNS = 2 ** 32;
/** How many reply ids are kept to drop duplicates. */
const MAX_REPLY_IDS = 100;

export class TovrakSocketClient extends WebSocketClient<MessageRecord> {
  /** Push handlers by message number, one each. */
  processingCenter = new Map<number, PushHandler>();
  private readonly creators = new Map<string, Map<string, Creator>>();
  private readonly decoders = new Map<number, Decoder>();
  private readonly applied = new Set<string>();
  /** Id of the last push that the server may repeat. */
  private lastPush = 0;
  private requestId = Math.floor(Math.random() * RUNS) * IDS_PER_RUN;

  onReceive(frame: Frame): void {
    const record = this._decodeData(frame);
    if (!record) return;
    const { cmd_number } = record;
    if (game.SOCKET_LOG_OPEN && cmd_number !== HEARTBEAT_REPLY) logFrame('[Socket Recv]', record);
    if (cmd_number === undefined || this.isRepeated(record)) return;
    try {
      this.processingCenter.get(cmd_number)?.(record as MessageRecord<never>);
    } catch (error) {
      // An error in a push handler must affect neither the connection nor the waiting request.
      engine.onError(error, 'listener');
    }
    if (cmd_number === HANDSHAKE && this.opts.isForGo) {
      record.cmd_number = HANDSHAKE_REPLY;
      record.data = socketUtilsOld.handShakeParse(frame as Uint8Array);
    }
    this.wake(record.cmd_number!, record.id, record);
  }

  /**
   * Detects duplicates: a retried request may be answered twice, and only the first reply counts, even if it arrives after
   * the timeout.
   */
  private isRepeated({ cmd_number, id }: MessageRecord): boolean {
    if (!id) return false;
    if (id < 0) return this.isKnownPush(id);
    const answer = `${id} ${cmd_number}`;
    if (this.applied.has(answer)) return true;
    this.applied.add(answer);
    orders.close(String(id));
    if (this.applied.size > MAX_REPLY_IDS) this.applied.delete(this.applied.values().next().value!);
    return false;
  }

  /** Drops pushes that the server repeats after a reconnect, such as the end of a hand. */
  private isKnownPush(id: number): boolean {
    const isSameGroup = Math.ceil(id / PUSH_GROUP) === Math.ceil(this.lastPush / PUSH_GROUP);
    if (isSameGroup && id >= this.lastPush) return true;
    this.lastPush = id;
    return false;
  }

  /** Decodes a frame. Returns null if it should be ignored. */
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

  /** Finds the message type by its number. The first family that contains the number wins. Results are cached. */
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

  /**
   * Encodes a request. Returns its number and its frame, or null if there is no such message. `id` marks a request that may
   * be retried.
   */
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

  /** Sends a request and returns the reply, or null after the timeout. Never rejects. */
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
        retry_timeout: retry_interval || REPLY_TIMEOUT_MS,
        timeout: timeout || REPLY_TIMEOUT_MS,
        session,
        lasts: isOrder,
        id,
      });
    };
    const fresh = (): string => String(++this.requestId);
    if (isOrder) return orders.claim(JSON.stringify([request, fields]), fresh, send, silent);
    return send(retry ? fresh() : undefined);
  }

  /** Sets the push handler for a message name, replacing the previous one. */
  createPcc<F extends Family, N extends MessageName<F>>(
    family: F,
    name: N,
    handler: (record: MessageRecord<Message<F, N>>) => void,
  ): void {
    const { code } = this._getProtoCreatorAndCode([family, name]);
    if (code !== undefined) this.processingCenter.set(code, handler as PushHandler);
  }

  /**
   * Prepares the decoders of all pushes in advance, one by one. Decoding the first message of each type is slow, and many
   * arrive together after the login.
   */
  async learnPushes(goesOn: () => boolean): Promise<void> {
    for (const cmd of this.processingCenter.keys()) {
      // `setTimeout` would wait several ms each time.
      await assets.host.pause?.();
      if (!goesOn()) return;
      this._getProtoDecoderAndName(cmd)?.type?.decode(new Uint8Array(0));
    }
  }

  /** Removes the push handler; with `handler`, only if it is still the current one. */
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

  /** Returns true if the server confirmed it. */
  async manorLogOut(): Promise<boolean> {
    const options = { timeout: LOGOUT_TIMEOUT_MS };
    return (await this.sendSync(['qecom', 'C2S_Logout'], null, ['qecom', 'S2C_Logout'], options)) !== null;
  }
}

/** The consoles of the native apps can't show objects, so convert them to text. */
function logFrame(label: string, ...values: unknown[]): void {
  log.info(label, ...(game.ISAPP === 1 ? values.map((value) => JSON.stringify(value)) : values));
}

function withoutKey(fields: object | null): object | null {
  return fields && 'key' in fields ? { ...fields, key: '***' } : fields;
}

export let mainSocket = new TovrakSocketClient();

apc.define('mainSocket', { get: () => mainSocket, set: (value) => (mainSocket = value) });

http.isCut = () => mainSocket.isCut;
