// Methods that native shells call by name, and the callbacks that wait for their replies. Replies are texts.

import { engine } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { forceUpdateMoney, takeTotals } from '#client/core/data/purse.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { defineGlobalVar } from '#client/framework/shared/utils/global-vars.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { purchase } from '#client/src/framework/sdk/pay/paid.ts';
import { logger } from '#engine/log.ts';
import { Scene, SUCCESS } from '#protocol/numbers.ts';
import { httpSend } from '../../net/http/HttpSend.ts';
import { socketSend } from '../../net/websocket/ServerSend.ts';
import { socketUtilsOld } from '../../net/websocket/SocketUtils.ts';
import { deliverHuawei } from '../app/deliverHuawei.ts';
import { IosBridge } from '../app/IosBridge.ts';
import { android, ios } from '../app/shell.ts';
import { DotFunction } from '../dot/DotFunction.ts';
import { ChannelType } from './base/enums/type.ts';
import { isIOS } from './base/utils/guard.ts';

const log = logger('host');

declare global {
  interface ApcMembers {
    SdkUtil: typeof SdkUtil;
  }
  interface HubEvents {
    SPLASHAD: [];
    SPLASHAD_CLOSE: [];
    SPLASHAD_OPEN: [];
    /** Path of the recorded voice message. */
    audioRecoderSuccess: [path: string];
    /** Money has arrived that the shop should show. */
    SHOP_UPDATE_SHOP: [];
    LoginForIOS: [first: string, second: string];
  }
}

/** The result of a login by the native shell. */
export enum NativeLogin {
  Done = 1,
  Incomplete = 2,
  /** Refused, or replaced by a new attempt. */
  Dropped = 3,
}

interface AppShare {
  title: string;
  infoTxt: string;
  shareUrl: string;
  previewImageUrl: string;
  shareType: number | string;
}
type ViewMethod = (options?: object) => void;
const SENT_AFTER = 2000;
const PAID_AFTER = 1000;

export const SdkUtil = {
  /** @outside */
  get paySuccessCb() {
    return purchase.onPaid;
  },
  /** @outside */
  set paySuccessCb(callback) {
    purchase.onPaid = callback;
  },

  // One callback for each kind of call. It is removed when the reply arrives.
  rVideoAdvertCb: null as ((finished: boolean, way: number) => void) | null,
  rVideoAdvertShowCb: null as (() => void) | null,
  shareCb: null as (() => void) | null,
  bannerCanShowCb: { ok: null as (() => void) | null, no: null as (() => void) | null },
  loginState: null as Promise<NativeLogin> | null,
  loginStateCb: null as ((code: NativeLogin) => void) | null,

  onShowFnArray: [] as ViewMethod[],
  onHideFnArray: [] as ViewMethod[],

  /** Starts waiting for a login of the shell, and cancels an earlier one. */
  awaitLogin(): void {
    if (SdkUtil.loginStateCb) {
      SdkUtil.loginStateCb(NativeLogin.Dropped);
      log.info('短时间内重复点击了登录，提前结束上次promise');
    }
    SdkUtil.loginState = new Promise((resolve) => {
      SdkUtil.loginStateCb = (code) => {
        SdkUtil.loginStateCb = null;
        log.info('收到登录回调call:', code);
        resolve(code);
      };
    });
  },

  onShowSet(method: ViewMethod): void {
    log.info('注册切前台函数');
    if (!SdkUtil.onShowFnArray.includes(method)) SdkUtil.onShowFnArray.push(method);
  },
  onHideSet(method: ViewMethod): void {
    log.info('注册切后台函数');
    if (!SdkUtil.onHideFnArray.includes(method)) SdkUtil.onHideFnArray.push(method);
  },
  offShowSet(method: ViewMethod): void {
    log.info('销毁切前台函数');
    SdkUtil.onShowFnArray = SdkUtil.onShowFnArray.filter((other) => other !== method);
  },
  offHideSet(method: ViewMethod): void {
    log.info('销毁切后台函数');
    SdkUtil.onHideFnArray = SdkUtil.onHideFnArray.filter((other) => other !== method);
  },
  /** @outside */
  onGameViewShow(): void {
    log.info('监听到切前台');
    callAll(SdkUtil.onShowFnArray);
  },
  /** @outside */
  onGameViewHide(): void {
    log.info('监听到切后台');
    callAll(SdkUtil.onHideFnArray);
  },
  /** Removes the listeners, on the way back to the login screen. */
  offAllGameViewMethod(): void {
    SdkUtil.onShowFnArray = [];
    SdkUtil.onHideFnArray = [];
  },

  /** @outside */
  iosLoginCallBack(first: string, second: string): void {
    events.emit('LoginForIOS', first, second);
  },
  splashState: (shown: boolean): void => events.emit(shown ? 'SPLASHAD' : 'SPLASHAD_CLOSE'),
  splashClose: (): void => events.emit('SPLASHAD_CLOSE'),
  splashShow: (): void => events.emit('SPLASHAD_OPEN'),

  bannerStateCall(state: string): void {
    log.info('banner回call:');
    if (state === '1') {
      SdkUtil.bannerCanShowCb.ok?.();
      if (game.PFID === ChannelType.Xiaomi) storage.set('xiaomi_banner_time', Date.now());
    } else if (state === '0' || state === '2') SdkUtil.bannerCanShowCb.no?.();
  },

  shareAndroidCallBack(result: string): void {
    if (!result) return;
    const shared = SdkUtil.shareCb;
    SdkUtil.shareCb = null;
    if (result === '1') shared?.();
    else if (result === '-1') toast.show('分享失败!');
    else if (result === 'notSupported') toast.show('请先安装微信!');
  },

  /** The app was opened through a friend's link: "number&...". @outside */
  async shareRoomCallBack(query: string): Promise<void> {
    if (!query) return;
    const room = Number(query.split('&')[0]);
    if (!room) return;
    game.VERIFYCODE = String(room);
    if (game.SCENE !== Scene.Lobby) return;
    user.verifyCode = room;
    do await utils.sleep(SENT_AFTER);
    while (!socketUtilsOld.getSocketIsOnline());
    void socketSend.friendEnterRoom(room);
  },

  /** @outside */
  inviteShareCallback(query: string): void {
    if (query) game.APP_fromUid = query.split('&')[0]!;
  },

  /** @outside */
  audioAndroidCallBack(path: string): void {
    if (path) events.emit('audioRecoderSuccess', path);
  },

  // Payments of older shells

  /** @outside */
  async huaweiPayCallback(productId: string, token: string, accountFlag: string, notify: unknown): Promise<void> {
    const reply = await deliverHuawei(productId, token, accountFlag, notify);
    if (reply?.status === 200) log.info('华为发货成功');
    else if (reply) toast.show(reply.msg);
  },

  /** Gets a text instead of a state. @outside */
  async androidPayCallback(message: string): Promise<void> {
    await utils.sleep(PAID_AFTER);
    const paid = purchase.onPaid;
    purchase.onPaid = null;
    if (message !== '支付成功') {
      if (message) toast.show(message);
      return;
    }
    paid?.();
    const { code, dt } = await httpSend.getHallInfo();
    if (code !== SUCCESS || dt.res?.code !== SUCCESS) return;
    events.emit('SHOP_UPDATE_SHOP');
    const { chip, redpacket } = dt.res.data.user;
    takeTotals({ coin: Number(chip), fuquan: Number(redpacket) });
    await utils.sleep(SENT_AFTER);
    forceUpdateMoney();
  },

  /** @outside */
  gotoIosIAP: (product: string): void => IosBridge.onPay(product),
  /** @outside */
  iosIAPSuccCallBack: (receipt: string): Promise<void> => IosBridge.onPaySuccess(receipt),
  /** @outside */
  iosIAPFaildCallBack(code: string): void {
    IosBridge.end();
    toast.show(code === '-1' ? '支付已取消' : '支付失败!');
  },
  getLocalSavePay: (): Promise<string> => IosBridge.getLocalSavePay(),
  cleanSave: (): void => IosBridge.cleanSave(),

  /** Shares a link through WeChat. @outside */
  appShare({ title, infoTxt, shareUrl, previewImageUrl, shareType }: AppShare): void {
    const kind = String(shareType);
    if (isIOS()) {
      const selector = 'WeChatShare:addInfo:addShareUrl:addIconUrl:addShareType:';
      ios('WeChatModel', selector, title, infoTxt, shareUrl, previewImageUrl, kind);
    } else android.call('thirdSdk/weChat/WeChat', 'shareFriends', title, infoTxt, previewImageUrl, shareUrl, kind);
  },

  /** Sends a picture to the customer service: a PNG as Base64. @outside */
  testImg(picture: string): void {
    log.info(`${((picture.length * 3) / 4).toFixed(2)}`);
    if (picture) void httpSend.feedUploadImage(picture);
  },
  /** @outside */
  async imageUpLoadCall(data: string): Promise<void> {
    if (data) log.info(await httpSend.getImageUploadData(data));
  },
};

/** Calls all methods. An exception is reported, and the others still run. */
function callAll(methods: readonly ViewMethod[]): void {
  for (const method of methods) {
    try {
      method();
    } catch (error) {
      engine.onError(error, 'listener');
    }
  }
}

apc.defineVar('SdkUtil', SdkUtil);
defineGlobalVar('SdkUtil', SdkUtil);
defineGlobalVar('DotFunction', DotFunction);
