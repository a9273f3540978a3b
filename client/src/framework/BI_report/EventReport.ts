// The client of the analytics service: the player's identity, and a queue of records that are uploaded together.

import { assets, sys } from '#engine';
import { encodeBase64 } from '#client/framework/shared/utils/encode-utils.ts';
import { isObject } from '#client/framework/shared/utils/type-tests.ts';
import { logger } from '#engine/log.ts';
import { systemInfo } from '../sdk/sysInfo/sysInfo-entry.ts';
import { crc32 } from './crc32.ts';

const log = logger('reports');

type Properties = Record<string, unknown>;
type UserAction = 'userSet' | 'userSetOnce' | 'userAdd' | 'userUnset' | 'userDel';

/** Kept on the device. */
interface State {
  /** The id of the player or device, sent with each record. */
  distinct_id?: string | number;
  qe_account_id?: string;
  /** Properties that are added to each event. */
  super_properties?: Properties;
  user_properties?: Properties;
  /** Seconds since 1970, 10 digits. */
  getRegTime?: string;
}

interface Sent {
  type: string;
  eventName: string;
  data: Properties;
}

const TIMEOUT = 5000;

/** How browsers are recognised in the user agent. The first match counts, because many browsers also name others. */
const BROWSERS: readonly (readonly [marks: string, type: string])[] = [
  ['baidubrowser bidubrowser', 'baidu'],
  ['edga edgios', 'edge'],
  ['liebaofast', 'liebao'],
  ['sogoumobilebrowser', 'sogou'],
  ['lbbrowser', 'liebao'],
  ['crios', 'chrome'],
  ['qihoobrowser', '360'],
  ['mxios', 'maxthon'],
  ['fxios', 'firefox'],
  ['edge', 'edge'],
  ['metasr', 'sogou'],
  ['micromessenger', 'micromessenger'],
  ['mqqbrowser qqbrowserlite tencenttraveler qqbrowser', 'qq'],
  ['maxthon', 'maxthon'],
  ['ubrowser ucbrowser', 'uc'],
  ['firefox', 'firefox'],
  ['opera opr', 'opera'],
  ['chrome', 'chrome'],
  ['safari', 'safari'],
  ['trident msie', 'ie'],
];
const twoDigits = (value: number): string => String(value).padStart(2, '0');

export class EventReport {
  /** One client per run. */
  private static current: EventReport | null = null;

  readonly name = 'tovrak_bi';
  readonly reportEvent = 'reportEvent';
  readonly reportUser = 'reportUser';
  _state: State = {};
  _sendList: Sent[] = [];

  constructor(
    readonly serverUrl: string,
    readonly appid: string,
    readonly appkey: string,
    readonly debug: 0 | 1,
  ) {
    // oxlint-disable-next-line no-constructor-return
    if (EventReport.current) return EventReport.current;
    this.load();
    EventReport.current = this;
  }

  /** For tests: drops the client. */
  static reset(): void {
    EventReport.current = null;
  }

  private load(): void {
    const text = this.getKVForClient(this.name);
    if (!text) return;
    try {
      const stored: unknown = JSON.parse(text);
      if (!isObject(stored)) return;
      this._state = stored;
      this._save();
    } catch (error) {
      log.warn('error：', text, '!!!', error);
    }
  }

  // ---- identity of the player

  identify(id: string | number): void {
    this._set('distinct_id', id);
  }
  getDistinctId(): string | number | undefined {
    return this._state.distinct_id;
  }
  getUUid(): string | number {
    const held = this.getDistinctId();
    if (held) return held;
    const id = newId();
    this.identify(id);
    if (!this._state.getRegTime) this.setRegTime(this.getTimeStamp());
    return id;
  }
  login(account: string): void {
    this._set('qe_account_id', account);
  }
  /** @outside */
  setAccountId(account: string): void {
    this.login(account);
  }
  /** @outside */
  getAccountId(): string | undefined {
    return this._state.qe_account_id;
  }
  logout(): void {
    this.identify(newId());
    this._set('qe_account_id', '');
  }
  clear(): void {
    this._state = {};
    this._save();
  }

  getRegTime(): string {
    if (!this._state.getRegTime) this.setRegTime(this.getTimeStamp());
    return this._state.getRegTime!;
  }
  /** Sets the registration time, once. */
  setRegTime(stamp: string): void {
    const held = this._state.getRegTime;
    if (held) log.warn(`Current getRegTime is ${held}, it couldn't been set to: ${stamp}`);
    else this._set('getRegTime', stamp);
  }

  setSuperProperties(properties: Properties): void {
    this._set('super_properties', properties);
  }
  /** @outside */
  unsetSuperProperties(name: string): void {
    const { [name]: _, ...others } = this.getSuperProperties();
    this.setSuperProperties(others);
  }
  /** @outside */
  clearSuperProperties(): void {
    this.setSuperProperties({});
  }
  getSuperProperties(): Properties {
    return this._state.super_properties ?? {};
  }

  // ---- events

  /** Queues an event, with the record of a new player before it. */
  track(eventName: string, properties?: Properties | null): this {
    if (!this.getKVForClient(`${this.getDistinctId()}/trackUserOnly`)) {
      this._trackUserData();
      this.setKVForClient(`${this.getDistinctId()}/trackUserOnly`, '1');
    }
    const data = { ...this.getDefaultAttr(), ...properties, ...this.getSuperProperties() };
    this._sendList.push({ type: this.reportEvent, eventName, data });
    return this;
  }

  trackAll(events: readonly Record<string, Properties>[]): this {
    for (const event of events) for (const [name, properties] of Object.entries(event)) this.track(name, properties);
    return this;
  }

  getDefaultAttr(): Properties {
    return {
      qe_distinct_id: this.getUUid(),
      qe_platform: systemInfo.ins.deviceInfo.platform || 'unknow',
      qe_client_time: this.now(),
    };
  }

  // ---- properties of the player

  userSet(properties: Properties): this {
    return this.mirror({ ...this.getUserProperties(), ...properties })._trackUserDataV2('userSet', properties);
  }
  userSetOnce(properties: Properties): this {
    return this.mirror({ ...this.getUserProperties(), ...properties })._trackUserDataV2('userSetOnce', properties);
  }
  userAdd(increments: Record<string, number>): this {
    const held = this.getUserProperties() as Record<string, number>;
    const sums = Object.entries(increments).map(([name, more]) => [name, name in held ? held[name]! + more : more]);
    return this.mirror({ ...held, ...Object.fromEntries(sums) })._trackUserDataV2('userAdd', increments);
  }
  userUnset(name: string): this {
    const { [name]: _, ...others } = this.getUserProperties();
    return this.mirror(others)._trackUserDataV2('userUnset', { [name]: 0 });
  }
  userDel(): this {
    return this._trackUserDataV2('userDel', {});
  }
  getUserProperties(): Properties {
    return this._state.user_properties ?? {};
  }

  private mirror(properties: Properties): this {
    this._set('user_properties', properties);
    return this;
  }

  _trackUserData(): void {
    const id = this.getUUid();
    this.userSet({
      ...structuredClone(this.getUserProperties()),
      qe_distinct_id: id,
      qe_reg_time: this.timeStamp2Date(this.getRegTime()),
      qe_update_time: this.now(),
      qe_client_time: this.now(),
    });
  }

  _trackUserDataV2(action: UserAction, properties: Properties): this {
    const data = {
      '#action_type': action,
      qe_update_time: this.now(),
      qe_client_time: this.now(),
      qe_distinct_id: this.getUUid(),
      properties,
    };
    this._sendList.push({ type: this.reportUser, eventName: '用户属性', data });
    return this;
  }

  // ---- upload

  /** Uploads the queue after the current frame. Records are lost if that fails. */
  async flush(onSuccess?: () => void, onFailure?: () => void): Promise<void> {
    const list = this._sendList;
    this._sendList = [];
    if (assets.host.pause) await assets.host.pause();
    const body = encodeBase64(JSON.stringify(list));
    await this.ajax(this.getReportApi(crc32(body)), body, onSuccess, onFailure);
  }

  getReportApi(checksum: number): string {
    return `${this.serverUrl}/sync_json/${this.appid}/${this.appkey}/${this.debug}/${checksum}`;
  }

  async ajax(url: string, body: string, onSuccess?: () => void, onFailure?: () => void): Promise<void> {
    const abort = new AbortController();
    const timer = setTimeout(() => {
      log.error('The request timed out.');
      abort.abort();
    }, TIMEOUT);
    try {
      const reply = await fetch(url, { method: 'POST', body, signal: abort.signal });
      if (reply.status !== 200 && reply.status !== 304) throw reply.status;
      JSON.parse(await reply.text());
    } catch (error) {
      onFailure?.();
      log.error('err', error);
      return;
    } finally {
      clearTimeout(timer);
    }
    onSuccess?.();
  }

  // ---- the device

  /** Name and version from the user agent. */
  browser(): { type: string; version: string } {
    const agent = navigator.userAgent.toLowerCase();
    for (const [marks, type] of BROWSERS)
      for (const mark of marks.split(' ')) {
        if (!agent.includes(mark)) continue;
        const version = new RegExp(`${type === 'safari' ? 'version' : mark}[/ ]([\\d.]+)`).exec(agent)?.[1] ?? '';
        return { type, version: mark === 'trident' && version ? String(parseInt(version, 10) + 4) : version };
      }
    return { type: '', version: '' };
  }

  getNetworkType(): string {
    const type = /NetType\/(\w+)/.exec(navigator.userAgent)?.[1]?.toLowerCase() ?? '';
    return ({ wifi: 'wifi', '4g': '4g', '3g': '3g', '3gnet': '3g', '2g': '2g' } as const)[type] ?? 'pc_network';
  }

  /** The name of the graphics device. @outside */
  getDeviceModel(): string {
    const gl = document.createElement('canvas').getContext('webgl')!;
    return gl.getParameter(gl.getExtension('WEBGL_debug_renderer_info')!.UNMASKED_RENDERER_WEBGL) as string;
  }

  /** @outside */
  base64Encode(text: string): string {
    return encodeBase64(text);
  }

  // ---- time and storage

  /** Compares two times in seconds. @outside */
  isSameDay(one: number, other: number): boolean {
    return new Date(one * 1000).toDateString() === new Date(other * 1000).toDateString();
  }

  getTimeStamp(): string {
    return String(Math.floor(Date.now() / 1000));
  }

  /** Accepts seconds (ten digits) and milliseconds. */
  timeStamp2Date(stamp: string | number): string {
    const date = new Date(Number(stamp) * (String(stamp).length === 10 ? 1000 : 1));
    const day = [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-');
    return `${day} ${[date.getHours(), date.getMinutes(), date.getSeconds()].map(twoDigits).join(':')}`;
  }

  private now(): string {
    return this.timeStamp2Date(this.getTimeStamp());
  }

  _set<K extends keyof State>(key: K, value: NonNullable<State[K]>): void {
    this._state[key] = value;
    this._save();
  }
  _save(): void {
    this.setKVForClient(this.name, JSON.stringify(this._state));
  }
  setKVForClient(key: string, value: string): void {
    sys.storage.set(`${this.appid}_tovrak_${key}`, value);
  }
  getKVForClient(key: string): string | null {
    return sys.storage.get(`${this.appid}_tovrak_${key}`);
  }
}

/** Ten digits, a hyphen and the time. */
const newId = (): string => `${Math.random().toFixed(10).slice(2)}-${Date.now()}`;
