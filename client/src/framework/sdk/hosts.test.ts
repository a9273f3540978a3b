// The host apps that this build never runs in, played by stand-ins.

import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { sys } from '#engine';
import { game, GameData } from '#client/core/data/GameData.ts';
import { user, WxUserData } from '#client/core/data/WxUserData.ts';
import '#client/core/data/SystemData.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { standIn } from '#client/framework/testing.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import '../../common/Globle.ts';
import '../../common/mod/ModFunction.ts';
import '../../net/http/HttpSend.ts';
import { loginData } from '../../gameUi/login/data/LoginData.ts';
import { AppBridge } from '../app/AppBridge.ts';
import { IosBridge } from '../app/IosBridge.ts';
import Dot from '../dot/Dot.ts';
import { ErrorReport } from '../report/ErrorReport.ts';
import { SwitchControl } from '../utils/SwitchControl.ts';
import { bannerAd } from './ad/banner/banner-entry.ts';
import { gridAd } from './ad/grid/grid-entry.ts';
import { videoAd } from './ad/video/video-entry.ts';
import { debugConfig, initChannel } from './base/utils/guard.ts';
import { device } from './device/device-entry.ts';
import { login } from './login/login-entry.ts';
import './otherHosts.ts';
import { pay } from './pay/pay-entry.ts';
import { SdkUtil } from './SdkUtil.ts';
import { share } from './share/share-entry.ts';
import { systemInfo } from './sysInfo/sysInfo-entry.ts';

type Fields = Record<string, unknown>;
const said: unknown[] = [];
const sent: [string, Fields][] = [];
let answer: Fields;

/** The program as the host's build starts it. Each service chooses its implementation anew. */
function runOn(platform: string, channel: number, { isNative = false, os = 'Android' } = {}): void {
  vi.spyOn(sys, 'platform', 'get').mockReturnValue(platform);
  vi.spyOn(sys, 'isNative', 'get').mockReturnValue(isNative);
  vi.spyOn(sys, 'isBrowser', 'get').mockReturnValue(platform === 'web');
  vi.spyOn(sys, 'os', 'get').mockReturnValue(os);
  for (const entry of [login, pay, share, bannerAd, gridAd, videoAd, device, systemInfo])
    Object.assign(entry, { _ins: null });
  game.PFID = channel;
  initChannel(channel);
}
function host(name: 'wx' | 'qq' | 'qg' | 'thirdPartyGame' | 'nativeShell', calls: object): void {
  vi.stubGlobal(name, calls);
}

beforeEach(() => {
  vi.useFakeTimers();
  onTestFinished(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    debugConfig.isForceDeveloper = 1;
  });
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  apc.game = new GameData();
  apc.user = new WxUserData();
  user.uid = 1001;
  said.length = sent.length = 0;
  vi.spyOn(Dot, 'pickDot').mockResolvedValue(undefined as never);
  vi.spyOn(ErrorReport, 'sendErrorDot').mockResolvedValue(null as never);
  vi.spyOn(toast, 'show').mockImplementation((text) => void said.push(text));
  answer = { code: 200, dt: { status: 0, res: {} } };
  const send = async (_kind: string, query: Fields, body: Fields = {}): Promise<Fields> => {
    sent.push([String(query.request ?? query.a), body]);
    return answer;
  };
  vi.spyOn(TovrakHttp, 'send').mockImplementation(send as never);
  vi.spyOn(TovrakHttp, 'heart').mockResolvedValue(undefined);
  standIn('rData', { getPayNeedInfo: () => ({ gameType: 0, bet: 0, bankrupt: 0 }) });
});

const after = (ms: number): Promise<unknown> => vi.advanceTimersByTimeAsync(ms);

test('a mini-game logs in with its host’s code and tells which friend’s card opened it', async () => {
  runOn('wechatgame', 734);
  let refuses = true;
  host('wx', {
    login: ({ success, fail }: Record<string, (result?: object) => void>) =>
      refuses ? fail!() : success!({ code: 'c1' }),
    getNetworkType: ({ success }: { success: (result: object) => void }) => success({ networkType: 'wifi' }),
    getSystemInfoSync: () => ({ platform: 'android', SDKVersion: '2.10.0' }),
  });
  expect(await login.ins.phpLogin({ connect: 0 })).toEqual({ state: 1, errCode: 2001 });
  refuses = false;
  loginData.phpDataCrl.appOpenInfo = { scene: 1037, query: { uid: '77', tag: 'newInvite' } };
  expect(await login.ins.phpLogin({ connect: 1 })).toEqual({ state: 1, errCode: 0 });
  const fields = { code: 'c1', fromUid: '77', connection: 1, network: 'wifi', shareType: '1179' };
  expect(sent).toEqual([['Zeruz.loginCommon', expect.objectContaining(fields)]]);
});

test('on Android the vendor’s account comes first, and the next start needs none', async () => {
  const calls: unknown[][] = [];
  host('nativeShell', { callStaticMethod: (...values: unknown[]) => void calls.push(values) });
  runOn('android', 672, { isNative: true });
  SdkUtil.awaitLogin();
  const account = login.ins.thirdLogin(3);
  AppBridge.onSdkLoginInfo('vivo', 'token', 'player', '1', '21');
  expect([await account, user.otime, calls.at(-1)]).toEqual([
    { code: '1' },
    21,
    ['app/thirdSdk/VivoApi', 'login', '()V'],
  ]);
  answer = { code: 200, dt: { status: 1003, msg: '休息一下' } };
  expect(await login.ins.phpLogin({ connect: 0 })).toEqual({ state: 2, errCode: 1003 });
  expect([user.noticeMsg, sent[0]![1]]).toMatchObject(['休息一下', { session: 'token', puid: 'player', age: 21 }]);
  apc.sys.freeLoginKey = 'k';
  await login.ins.phpLogin({ connect: 0 });
  apc.sys.freeLoginKey = '';
  expect(sent[1]).toEqual(['Zeruz.freeLogin', {}]);
});

test('what an earlier login of the shell reported, or reported in part, does not stand in for the next one', async () => {
  host('nativeShell', { callStaticMethod() {} });
  runOn('android', 537, { isNative: true });
  const logIn = async (button: number, origin: string, token: string): Promise<string> => {
    SdkUtil.awaitLogin();
    const account = login.ins.thirdLogin(button);
    AppBridge.onSdkLoginInfo(origin, token, 'player');
    return (await account).code;
  };
  const codes = [await logIn(1, 'wx', 'undefined'), await logIn(1, 'wx', 'token 1'), await logIn(2, 'qq', 'token 2')];
  await login.ins.phpLogin({ connect: 0 });
  expect([codes, sent[0]![1]]).toMatchObject([['2', '1', '1'], { session: 'token 2', type: 'QQ' }]);
});

test.each([
  ['covered by the balance', { isenough: '1' }, 0],
  ['paid', {}, 1],
])('a mini-game’s order that is %s', async (_, more, payments) => {
  runOn('wechatgame', 734);
  const paid: Fields[] = [];
  host('wx', {
    getSystemInfoSync: () => ({ platform: 'android', SDKVersion: '2.10.0' }),
    requestMidasPayment: (options: Fields & { success: () => void }) => {
      paid.push(options);
      options.success();
    },
  });
  answer = { code: 200, dt: { res: [0, '', { sn: 's1', amount: 6, ...more }] } };
  const success = vi.fn();
  pay.ins.payForGame({ use: 6, shopId: 17, applecfg: '', success });
  await after(0);
  expect(success).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ id: 17, orderId: 's1', use: 6 }));
  expect(paid.map(({ buyQuantity }) => buyQuantity)).toEqual(payments ? [60] : []);
});

test('a refused order, and one without a record, say why and reach no payment', async () => {
  runOn('wechatgame', 734);
  host('wx', { getSystemInfoSync: () => ({ platform: 'android' }) });
  const success = vi.fn();
  for (const res of [[5, '已售罄'], [0, ''], null]) {
    answer = { code: 200, dt: { res } };
    pay.ins.payForGame({ use: 6, shopId: 17, applecfg: '', success });
    await after(0);
  }
  expect([said, success.mock.calls]).toEqual([['已售罄', '订单异常', '订单异常'], []]);
});

test('an expired karaoke login is renewed a few times, not for ever', async () => {
  debugConfig.isForceDeveloper = 0;
  const logins = vi.fn(async () => ({}));
  host('thirdPartyGame', { main: { init() {} }, account: { login: logins } });
  runOn('web', 814);
  answer = { code: 200, dt: { res: [-3, '请重新登录'] } };
  pay.ins.payForGame({ use: 6, shopId: 17, applecfg: '', success: vi.fn() });
  await after(0);
  expect([logins.mock.calls.length, said]).toEqual([3, ['请重新登录']]);
});

test('an App Store receipt stays until its goods are delivered, and goes before the next purchase', async () => {
  let saved = 'a|b|c|d|e';
  const calls: string[] = [];
  host('nativeShell', {
    callStaticMethod(_class: string, method: string) {
      calls.push(method);
      if (method === 'cleanSave:') saved = '';
      return method === 'getLocalSavePay:' ? saved : undefined;
    },
  });
  runOn('ios', 536, { isNative: true, os: 'iOS' });
  const buy = async (): Promise<void> => {
    pay.ins.payForGame({ use: 6, shopId: 17, applecfg: 'com.beans', success: vi.fn() });
    await after(0);
  };
  answer = { code: 200, dt: { status: 0, res: {}, msg: '稍后' } };
  await buy();
  answer = { code: 200, dt: { status: 1, res: { sn: 's1', uuid: 'u1' } } };
  await buy();
  expect([saved, IosBridge.isPaying]).toEqual(['', false]);
  await buy();
  expect([IosBridge.isPaying, calls.at(-1)]).toEqual([true, 'buyProdution:getUserId:getOrderId:getUUID:']);
  IosBridge.onPayFail('-1');
  expect([IosBridge.isPaying, said]).toEqual([false, ['支付已取消']]);
});

test('a card counts as shared when the player was away for a while', async () => {
  const listeners: Record<string, () => void> = {};
  const hear = (event: string) => (listener: () => void) => void (listeners[event] = listener);
  runOn('wechatgame', 734);
  host('wx', {
    onShow: hear('show'),
    onHide: hear('hide'),
    offShow() {},
    offHide() {},
    shareAppMessage() {},
    showModal: ({ content }: { content: string }) => said.push(content),
    getSystemInfoSync: () => ({ platform: 'android' }),
  });
  const shared = vi.fn();
  const card = { title: 't', query: '', imageUrl: 'i' };
  for (const away of [1000, 3000]) {
    share.ins.helper.setShareCallback(shared);
    share.ins.shareAppMessage(card);
    listeners.hide!();
    await after(away);
    listeners.show!();
    await after(600);
    if (away === 1000) expect([shared.mock.calls, said]).toEqual([[], ['请分享到好友或群']]);
  }
  expect(shared).toHaveBeenCalledExactlyOnceWith(true, 1);
});

/** An ad of a host. `load` and `show` fail as often as they are told to. */
function hostAd({ loads = 0, shows = 0 } = {}) {
  const heard: Record<string, (...values: unknown[]) => void> = {};
  const on = (event: string) => (listener: (...values: unknown[]) => void) => void (heard[event] = listener);
  return {
    heard,
    onLoad: on('load'),
    onError: on('error'),
    onClose: on('close'),
    onResize: on('resize'),
    load: vi.fn(async () => {
      if (loads-- > 0) heard.error!({ errMsg: 'none', errCode: 4 });
      else heard.load!();
    }),
    show: vi.fn(async () => {
      if (shows-- > 0) throw new Error('busy');
    }),
    hide: vi.fn(async () => {}),
    destroy: vi.fn(),
  };
}
const ask = (heard: unknown[]): void => {
  const video = videoAd.ins.getAdIns('normal');
  video.outListener = {
    onShow: () => heard.push('show'),
    onFinish: (isWatched) => heard.push(isWatched),
    onError: (message, code) => heard.push(`${message} ${code}`),
    changeToShare: () => heard.push('share'),
  };
  video.show();
};

test.each([
  ['plays', {}, ['show', true], 1],
  ['plays at the second attempt', { shows: 1 }, ['show', true], 2],
  ['will not play', { shows: 2 }, ['share'], 2],
  ['has no ad', { loads: 1 }, ['none 4', false], 0],
])('a mini-game’s host %s', async (_, faults, expected, shows) => {
  runOn('wechatgame', 734);
  const ad = hostAd(faults);
  host('wx', { createRewardedVideoAd: () => ad, getSystemInfoSync: () => ({}) });
  const heard: unknown[] = [];
  ask(heard);
  await after(0);
  if (heard.includes('show')) ad.heard.close!();
  expect([heard, ad.show.mock.calls.length]).toEqual([expected, shows]);
  // The next one does not wait for another ad.
  heard.length = 0;
  ask(heard);
  await after(0);
  expect(heard).toEqual(['show']);
});

test('providers of native videos take turns, but for those without an ad of ours', () => {
  const calls: unknown[][] = [];
  host('nativeShell', { callStaticMethod: (...values: unknown[]) => void calls.push(values.slice(-2)) });
  runOn('ios', 536, { isNative: true, os: 'iOS' });
  user.videoAdConfig = [0, 3, 1];
  for (let i = 0; i < 3; i++) ask([]);
  expect(calls.map(([, provider]) => provider)).toEqual(['1', '2', '1']);
});

test('the shell shows a banner of the present provider, and says when it cannot', () => {
  const calls: unknown[][] = [];
  host('nativeShell', { callStaticMethod: (...values: unknown[]) => void calls.push(values) });
  runOn('android', 672, { isNative: true });
  const banner = bannerAd.ins.getAdIns('normal');
  const onShow = vi.fn();
  banner.outListener = { onShow };
  banner.show();
  SdkUtil.bannerStateCall('2');
  const text = 'Ljava/lang/String;';
  expect(calls).toEqual([
    ['app/util/AdManager', 'showBanner', `(${text.repeat(3)}I)V`, expect.any(String), '30', '', 1],
  ]);
  expect([onShow.mock.calls, banner.state]).toEqual([[[null]], 'none']);
});

test('a banner that is hidden while it loads never shows', async () => {
  runOn('wechatgame', 734);
  SwitchControl.adverOpen.banner = 1;
  let load = (): void => {};
  const ads = [hostAd(), hostAd()];
  const made = [...ads];
  host('wx', {
    createCustomAd: () => made.shift(),
    getSystemInfoSync: () => ({ screenWidth: 375, screenHeight: 667 }),
  });
  const banner = bannerAd.ins.getAdIns('normal');
  const onShow = vi.fn();
  banner.outListener.onShow = onShow;
  banner.show();
  load = () => ads[0]!.heard.load!();
  banner.hideAd();
  load();
  await after(0);
  expect([onShow.mock.calls, ads[0]!.destroy.mock.calls.length, banner.finalStyle]).toMatchObject([
    [],
    1,
    { left: 37.5, top: 567 },
  ]);
  banner.outListener.onShow = onShow;
  banner.show();
  ads[1]!.heard.load!();
  await after(0);
  expect(onShow).toHaveBeenCalledExactlyOnceWith(banner);
  banner.hideAd();
  await after(0);
});
