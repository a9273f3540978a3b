// Chat with the customer service: a WebSocket of its own with heartbeat and reconnect, and a history that is stored on the
// device for each account.

import { director } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { httpUtils } from '#client/framework/net/http/HttpConfig.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { react } from '#client/framework/reactive/react-index.ts';
import { encodeUtils } from '#client/framework/shared/utils/encode-utils.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XObject } from '#client/framework/x-object.ts';
import { WebSocketLiteOld } from '#client/src/net/websocket/WebSocketLiteOld.ts';
import { logger } from '#engine/log.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { httpSend } from '../../net/http/HttpSend.ts';
import { tipsUI } from '../mod/TipsDialog.ts';

const log = logger('service chat');

declare global {
  interface Doors {
    LineService?: _OnLineService;
  }
  interface HubEvents {
    /** New messages while the chat window is open. */
    ON_LINE_SERVICE_REPLY: [data: unknown];
  }
}

export enum C2SFeedCode {
  C2S_FEED = 101,
  C2S_FEED_READ = 102,
  C2S_FEED_LIST = 103,
  C2S_FEED_RECEIVE = 104,
  C2S_FEED_RED = 105,
}
export enum S2CFeedCode {
  S2C_FEED = 501,
  S2C_FEED_READ = 502,
  S2C_FEED_LIST = 503,
  S2C_FEED_REPLY = 504,
  S2C_FEED_RECEIVE = 505,
  S2C_FEED_RED = 506,
}
export const ONLINE_SERVICE_MESSAGE = 'ONLINE_SERVICE_MESSAGE';
/** @outside */
export const FRIST_OPEN_ONLINE_SERVICE = 'frist_open_online_service';

export interface ServiceMessage {
  /** 0: written by the player. */
  system: number;
  con: string;
  /** In seconds since 1970. */
  time: number;
  /** A picture that the player has sent. */
  face?: string;
  id?: number;
}

interface Answer {
  receiveType: S2CFeedCode;
  code: number;
  msg?: string;
  data?: unknown;
}

const MAX_HISTORY = 100;
const WINDOW = 'OnlineServiceDialog';
const SALT = 'V!LL@GE#BEAN$';
const KEY_RETRY_MS = 500;
const HEARTBEAT_MS = 15_000;
const RECONNECT_MS = 3_000;
const MAX_RECONNECTS = 10;

export class _OnLineService extends XObject {
  wsLite = new WebSocketLiteOld();
  _serviceData: ServiceMessage[] = [];
  /** A reply arrived while the window was closed. */
  @react haveUnreadMassage = false;
  /** The service was reachable, so screens can show its button. */
  @react ShowServerEnter = false;
  connectCount = 0;

  private lineServiceCheck: ReturnType<typeof setTimeout> | undefined;
  private heatTimer: ReturnType<typeof setInterval> | undefined;
  /** The connection attempt under way. Further callers wait for it too. */
  private attempt: Promise<void> | null = null;
  /** The account that the connection belongs to. */
  private uid = 0;
  /** Whether anything arrived since the last heartbeat. If not, the connection is dead. */
  private isAnswered = true;
  /** Messages that the service hasn't confirmed yet. They are sent again after a reconnect. */
  private unconfirmed: { content: string; key: number }[] = [];

  constructor() {
    super();
    this.onEvent();
  }

  /** Resets everything. @outside */
  create(): void {
    this.offEvent();
    void this.disconnect();
    this.init();
    this.onEvent();
  }

  init(): void {
    this.wsLite = new WebSocketLiteOld();
    this.forget();
  }

  private forget(): void {
    this._serviceData = [];
    this.ShowServerEnter = this.haveUnreadMassage = false;
    this.connectCount = 0;
    clearTimeout(this.lineServiceCheck);
  }

  /** @outside */
  clear(): void {
    log.info('聊天服:清除数据');
    this.offEvent();
    this.forget();
  }

  get event(): WebSocketLiteOld['event'] {
    return this.wsLite.event;
  }

  get isConnected(): boolean {
    return this.heatTimer !== undefined;
  }

  onEvent(): void {
    const { onOpen, onMessage, onReconnet } = this.wsLite.event;
    onOpen.on(this.socketOpen, this);
    onMessage.on((frame) => this.socketMassage(String(frame)), this);
    onReconnet.on(this.reconnectLater, this);
    events.on('ONLINE_SERVER_REPLY', () => void this.connectLineService(), this);
  }

  offEvent(): void {
    const { onOpen, onMessage, onReconnet } = this.wsLite.event;
    for (const event of [onOpen, onMessage, onReconnet]) event.offThisArg(this);
    events.offThisArg(this);
  }

  // Connection

  connectLineService(): Promise<void> {
    const uid = user.uid ?? 0;
    if (this.attempt && uid === this.uid) return this.attempt;
    if (uid !== this.uid) [this._serviceData, this.unconfirmed] = [[], []];
    this.uid = uid;
    const attempt = this.connectFor(uid).finally(() => {
      if (this.attempt === attempt) this.attempt = null;
    });
    this.attempt = attempt;
    return attempt;
  }

  private async connectFor(uid: number): Promise<void> {
    const key = await this.askForKey(uid);
    if (!key || uid !== this.uid) return;
    void this.disconnect();
    clearTimeout(this.lineServiceCheck);
    await this.wsLite.connect(this.addressFor(key));
  }

  /** Gets the key for the connection, with retries. Returns null if the account may not write. */
  private async askForKey(uid: number): Promise<string | null> {
    while (uid === this.uid) {
      const { code, dt } = await httpSend.getLineServiceKey();
      if (code === SUCCESS) return dt.status === SUCCESS ? String(dt.res) : null;
      await sleep(KEY_RETRY_MS);
    }
    return null;
  }

  private addressFor(key: string): string {
    const { PFID, USID, GAMEID, VERSION } = game;
    const sign = encodeUtils.encodeMD5(`${this.uid}|${key}|${SALT}`);
    const fields = { uid: this.uid, ckey: key, pfid: PFID, usid: USID, gameid: GAMEID, sign, env: VERSION };
    const query = Object.entries(fields).map(([name, value]) => `${name}=${value}`);
    return `${httpUtils.getServiceUrl()}?${query.join('&')}`;
  }

  private socketOpen(): void {
    log.info('聊天服:链接成功');
    clearTimeout(this.lineServiceCheck);
    this.connectCount = 0;
    this.ShowServerEnter = true;
    this.isAnswered = true;
    this.beat();
    clearInterval(this.heatTimer);
    this.heatTimer = setInterval(() => this.beat(), HEARTBEAT_MS);
    for (const words of this.unconfirmed) this.tell(C2SFeedCode.C2S_FEED, words);
    if (isWindowOpen()) this.askForNews();
  }

  private beat(): void {
    if (this.isAnswered) this.sendMassage('PING');
    else this.wsLite.close();
    this.isAnswered = false;
  }

  async disconnect(): Promise<void> {
    log.info('聊天服:断开');
    this.wsLite.close();
    this.wsLite.socketOut = false;
    this.stopHeart();
  }

  private stopHeart(): void {
    clearInterval(this.heatTimer);
    this.heatTimer = undefined;
  }

  private reconnectLater(): void {
    this.stopHeart();
    clearTimeout(this.lineServiceCheck);
    this.lineServiceCheck = setTimeout(() => {
      if (this.connectCount >= MAX_RECONNECTS) {
        this.connectCount = 0;
        return;
      }
      this.connectCount++;
      void this.connectLineService();
    }, RECONNECT_MS);
  }

  // Messages

  sendMassage(text: string): void {
    this.wsLite.sendStr(text);
  }

  private tell(type: C2SFeedCode, fields: object = {}): void {
    this.sendMassage(JSON.stringify({ type, ...fields }));
  }

  /** Sends a message. Returns false if there is no connection. */
  say(content: string): boolean {
    if (!this.isConnected) return false;
    // The service uses the key to recognise duplicates.
    const words = { content, key: Math.max(Date.now(), (this.unconfirmed.at(-1)?.key ?? 0) + 1) };
    this.unconfirmed.push(words);
    this.tell(C2SFeedCode.C2S_FEED, words);
    return true;
  }

  private get storeKey(): string {
    return `${ONLINE_SERVICE_MESSAGE}_${this.uid}`;
  }

  private get stored(): ServiceMessage[] {
    const history = (storage.get('onLineServices') as Record<string, unknown>)[this.storeKey];
    return Array.isArray(history) ? (history as ServiceMessage[]) : [];
  }

  /** Call when the window opens. Without a connection, the messages are requested after connecting. */
  requestService(): void {
    if (this.isConnected && this.uid === user.uid) this.askForNews();
    else void this.connectLineService();
  }

  /** Requests the whole history, or only new messages. */
  private askForNews(): void {
    this.tell(C2SFeedCode.C2S_FEED_LIST, { isall: this.stored.length === 0 ? 1 : 0 });
  }

  getServiceData(): readonly ServiceMessage[] {
    return this._serviceData;
  }

  /**
   * Adds messages without duplicates: unread ones are sent again with every list. Ids alone aren't unique, since a newly
   * installed server starts at 1.
   */
  setServiceData(data: unknown): void {
    const added = [data].flat().filter((one) => one && Object.keys(one as object).length > 0) as ServiceMessage[];
    const nameOf = ({ id, time }: ServiceMessage): string => `${id}_${time}`;
    const known = new Set(this._serviceData.map(nameOf));
    const all = [...this._serviceData, ...added.filter((one) => one.id === undefined || !known.has(nameOf(one)))];
    this._serviceData = all;
    this.clearMassage();
    this._serviceData.sort((a, b) => a.time - b.time);
  }

  /** Drops the oldest messages. */
  clearMassage(): void {
    this._serviceData = this._serviceData.slice(-MAX_HISTORY);
  }

  showTips(txt: string): void {
    tipsUI.show({ txt });
  }

  private socketMassage(text: string): void {
    this.isAnswered = true;
    if (text === 'PONG') return;
    const answer = read(text);
    if (!answer) return;
    const { receiveType, code, msg = '', data } = answer;
    if (receiveType === S2CFeedCode.S2C_FEED) this.unconfirmed.shift();
    if (receiveType === S2CFeedCode.S2C_FEED_RED) {
      if ((data as { red?: number } | null)?.red === 1) this.noteReply();
    } else if (receiveType !== S2CFeedCode.S2C_FEED_READ && receiveType !== S2CFeedCode.S2C_FEED_RECEIVE) {
      if (code === SUCCESS) this.take(receiveType, data);
      else if (isWindowOpen()) this.showTips(msg);
    }
  }

  private noteReply(): void {
    this.haveUnreadMassage = true;
    events.emit('SERVER_REPLY_TIPS');
  }

  private take(type: S2CFeedCode, data: unknown): void {
    this._serviceData = [];
    this.setServiceData(this.stored);
    this.setServiceData(data);
    (storage.get('onLineServices') as Record<string, unknown>)[this.storeKey] = this._serviceData;
    storage.sync('onLineServices');
    if (isWindowOpen()) {
      events.emit('ON_LINE_SERVICE_REPLY', data);
      this.tell(C2SFeedCode.C2S_FEED_READ);
    } else if (type === S2CFeedCode.S2C_FEED_REPLY) {
      this.noteReply();
      this.tell(C2SFeedCode.C2S_FEED_RECEIVE, { id: (data as ServiceMessage).id });
    } else events.emit('SERVER_REPLY_TIPS');
  }
}

function read(text: string): Answer | null {
  try {
    const answer: unknown = JSON.parse(text);
    return answer && typeof answer === 'object' ? (answer as Answer) : null;
  } catch {
    return null;
  }
}

function isWindowOpen(): boolean {
  const canvas = director.scene?.getChildByName('Canvas');
  const shown = canvas?.getChildByName(WINDOW) ?? (apc.onLineServiceDialog && ui.get(apc.onLineServiceDialog)?.node);
  return shown?.active === true;
}

export const LineService = new _OnLineService();
apc.defineVar('LineService', LineService);
