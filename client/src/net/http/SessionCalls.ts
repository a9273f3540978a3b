// Calls of the web API for session, account and reports. Each returns the whole reply unless noted.

import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import '../../common/session.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { encodeBase64 } from '#client/framework/shared/utils/encode-utils.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { logger } from '#engine/log.ts';
import type { WebReply } from '#protocol/webApi.ts';
import { tipsUI } from '../../common/mod/TipsDialog.ts';
import { ios } from '../../framework/app/shell.ts';
import { application } from '../../framework/sdk/app/app-entry.ts';
import { ChannelType } from '../../framework/sdk/base/enums/type.ts';
import { device } from '../../framework/sdk/device/device-entry.ts';
import { call, claim } from './call.ts';
import { deviceProof, dotQuery, profileProof, realNameProof, serviceKeyProof } from './signatures.ts';

const log = logger('web api');

const HEARTBEAT_RETRY_MS = 2000;
const OUT_OF_HOURS =
  '根据国家防沉迷的相关要求，由于您是未成年人，仅能在周五、周六、周日及法定节假日20时至21时进入游戏。';
const NOTICE = 1002;
const MUST_STOP = 1003;

interface HostProfile {
  userInfo: { nickName: string; avatarUrl: string };
}
type HostRecord = { encryptedData: string; iv: string } | { openid: string; device: string };

/** Shows a message that can't be closed; its button quits the game. */
export function tellToLeave(txt: string): void {
  tipsUI.show({
    txt,
    sureCb() {
      storage.set('fastKey', '');
      application.ins.exit();
    },
    callBack() {
      this.isLock = true;
    },
    btnData: { sureActive: 1, closeActive: 0, sureBtnText: 'sure' },
  });
}

let heartAgain: ReturnType<typeof setTimeout> | undefined;

/** Some channels send the server whether the player is a minor, or the age. */
function heartBody(): object | undefined {
  const { grow, otime } = user;
  const minor = grow === 0;
  switch (game.PFID) {
    case ChannelType.Ios:
    case ChannelType.Tovrak:
    case ChannelType.Kuaishou:
      return { param: [minor ? '1' : '0'] };
    case ChannelType.VivoShop:
    case ChannelType.VivoAd:
      return { param: [String(otime)] };
    case ChannelType.Huawei:
      return { param: [minor ? String(otime) : '0'] };
    default:
      return undefined;
  }
}

function minorNotice({ dt }: HttpReply): void {
  const channels: number[] = [ChannelType.Ios, ChannelType.Tovrak, ChannelType.Kuaishou, ChannelType.Huawei];
  const btnData = { sureActive: 1, canelActive: 0, sureBtnX: 0, sureBtnText: 'sure' } as const;
  if (!channels.includes(game.PFID)) return;
  if (dt.res?.code === NOTICE) tipsUI.show({ txt: dt.res.message, needSureClose: true, btnData });
  if (dt.res?.code === MUST_STOP) tellToLeave(OUT_OF_HOURS);
}

export const sessionCalls = {
  /** Returns the `data` of the reply, or `{code: -1}` without a reply. */
  async sendData(query: object, body?: object): Promise<unknown> {
    const { code, dt } = await TovrakHttp.send('ma', query, body);
    return code === 404 ? { code: -1 } : dt.res;
  },

  /** The heartbeat of the session. Status 1: still valid. Without a reply it is retried, unless `again` is false. */
  async SendHeart(again = true): Promise<HttpReply> {
    this.stopHeartAgain();
    const options = { retry: 0, urlInfo: 'com' } as const;
    const isLatest = newest(this, 'beat');
    const reply = await TovrakHttp.send('ma', { m: 'mobileuser', a: 'fresh' }, heartBody(), options);
    // The heartbeat was stopped or sent again meanwhile.
    if (!isLatest()) return reply;
    if (reply.code === 404) {
      if (again) heartAgain = setTimeout(() => void this.SendHeart(), HEARTBEAT_RETRY_MS);
      return reply;
    }
    if (game.ISAPP === 1) {
      minorNotice(reply);
      if (reply.code !== 303) events.emit('SESSION_CHECKED', reply.dt.status);
    }
    return reply;
  },

  /** Stops retrying the heartbeat. */
  stopHeartAgain(): void {
    clearTimeout(heartAgain);
    newest(this, 'beat');
  },

  getForceState(): Promise<HttpReply> {
    const { APP_VERSION, VERSION, GAMEID, PFID, USID } = game;
    const zip_ver = VERSION.replaceAll('.', '');
    log.info('转换后的zipver:', zip_ver);
    const body = {
      app_ver: APP_VERSION,
      zip_ver,
      game_id: GAMEID,
      platform: device.ins.isIOS() ? 2 : 1,
      channelId: PFID,
      channel_sub_id: USID,
    };
    return TovrakHttp.send('ma', { m: 'mobilemember', a: 'forceUpdate' }, body);
  },

  /** Gets the channel of an iOS device. */
  getIOSPfid(): Promise<HttpReply> {
    // Use the id of the native app, since the server already knows the device by it.
    const id = String(ios('iOSBridge', 'getPhoneIMEI') ?? '');
    const time = Date.now();
    const body = { device: id, time, sign: deviceProof(id, time) };
    return TovrakHttp.send('ma', { m: 'authcommon', a: 'deviceReg' }, body);
  },

  /** @outside */
  getIosNickPuid(deviceid: string): Promise<HttpReply> {
    return TovrakHttp.send('ma', { m: 'authcommon', a: 'getIosNickPUID', deviceid }, { param: [deviceid] });
  },

  /** @outside */
  getGuestState(): Promise<HttpReply> {
    return TovrakHttp.send('ma', { m: 'mobilemember', a: 'serverConfigWx' });
  },

  phpGetUserInfo(user: HostRecord, session: string, session_key: string): Promise<HttpReply> {
    const gameid = game.GAMEID;
    const body =
      'iv' in user
        ? { gameid, encryptedData: user.encryptedData, iv: user.iv, session, session_key }
        : { gameid, openid: user.openid, session_key, device: user.device };
    return TovrakHttp.send('request', { request: 'Zeruz.accreditCommon' }, body);
  },

  phpGetUserInfoQQ({ userInfo }: HostProfile): Promise<HttpReply> {
    const { uid, usex } = user;
    const { nickName: name, avatarUrl: face } = userInfo;
    const time = Date.now();
    const body = { uid, name, sex: usex, face, time, sign: profileProof(uid, name, usex, face, time) };
    return TovrakHttp.send('request', { request: 'Zeruz.updateInfo' }, body);
  },

  realNameAuthInit(): Promise<WebReply<'cerficate init'>> {
    return call('cerficate init', []);
  },

  /** @outside */
  realNameAuth(first: unknown, second: unknown): Promise<HttpReply> {
    return TovrakHttp.send('ma', { m: 'mobileuser', a: 'cerificateShield' }, { param: [second, first] });
  },

  /** Returns the names in the same order, with unsuitable words removed. */
  getSafeName(names: string[]): Promise<HttpReply> {
    return TovrakHttp.send('ma', { m: 'mobileuser', a: 'uicFilter' }, { param: names });
  },

  realNameAuthReward(name: string, card: string): Promise<WebReply<'cerficate reward'>> {
    const time = Date.now();
    const proof = realNameProof(user.uid, game.deviceID, card, time);
    return claim('cerficate reward', [name, card, time, proof], { order: `${name} ${card}` });
  },

  getLineServiceKey(): Promise<HttpReply> {
    const { uid } = user;
    return TovrakHttp.send('ma', { m: 'authcommon', a: 'getFeedToken' }, { ...serviceKeyProof(uid), fuid: uid });
  },

  /** `picture` is a PNG in Base64. */
  feedUploadImage(picture: string): Promise<HttpReply> {
    return TovrakHttp.send('ma', { m: 'mobilemember', a: 'feedUploadImg' }, { param: [picture] });
  },

  async getImageUploadData(text: string): Promise<unknown> {
    const { dt } = await TovrakHttp.send('ma', { m: 'mobilemember', a: 'feedUploadImg' }, { param: text });
    return dt.res?.data;
  },

  /** Sends analytics events. An empty list isn't sent. */
  async sendDot(records: object[]): Promise<unknown> {
    if (records.length === 0) return undefined;
    const { sign, num } = dotQuery();
    return this.sendData({ sign, m: 'dot', a: 'wxDot', num }, { param: [encodeBase64(JSON.stringify(records))] });
  },

  async sendChannelDot(channel: string): Promise<void> {
    const { sign, num } = dotQuery();
    void TovrakHttp.send('ma', { sign, m: 'dot', a: 'channelDot', num, channel });
  },

  oaidDot(diceid: string): Promise<HttpReply> {
    const { sign, num } = dotQuery();
    return TovrakHttp.send('ma', { sign, m: 'dot', a: 'hwActivate', num, diceid });
  },

  /** @outside */
  sendError(text: string): Promise<HttpReply> {
    const { PFID: pfid, USID: usid, VERSION: version } = game;
    const body = { pfid, usid, version, data: encodeBase64(text), sig: '' };
    return TovrakHttp.send('request', { request: 'ErrSend.index' }, body);
  },

  /** Converts the result of a request to the host. Mode 1 returns the whole response, 2 its data. @outside */
  switchReturn(result: { state: number; response?: { data?: unknown } }, mode = 2, withToast = true) {
    const { state, response } = result;
    if (state === 0) return { success: true, _head: (mode === 2 ? response?.data : response) ?? null, state };
    if (state !== 3 && withToast) toast.show('网络超时，请检查网络状态');
    return { success: false, _head: null, state };
  },
};
