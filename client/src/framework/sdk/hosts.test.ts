// Tests the classes for host apps against simulated hosts. `e2e/hosts` plays a first session in each.

import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { display, Node } from '#engine';
import { game, GameData } from '#client/core/data/GameData.ts';
import { SystemData } from '#client/core/data/SystemData.ts';
import { user, WxUserData } from '#client/core/data/WxUserData.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { standIn } from '#client/framework/testing.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { initView } from '#client/framework/view/View.ts';
import '../../common/Globle.ts';
import '../../common/mod/ModFunction.ts';
import '../../net/http/HttpSend.ts';
import { tipsUI } from '../../common/mod/TipsDialog.ts';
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
import { playMiniGame, playPage, playShell, prepare } from './hosts/testing.ts';
import { login } from './login/login-entry.ts';
import './otherHosts.ts';
import { GamePayUtil } from './pay/GamePayUtil.ts';
import { pay } from './pay/pay-entry.ts';
import { SdkUtil } from './SdkUtil.ts';
import { share } from './share/share-entry.ts';
import './sysInfo/describeHost.ts';
import { systemInfo } from './sysInfo/sysInfo-entry.ts';
import { voice } from './voice/voice-entry.ts';

type Fields = Record<string, unknown>;
const said: unknown[] = [];
const sent: [string, Fields][] = [];
let answer: Fields;

/** Starts the program as in the build for this channel. Each service chooses its class again. */
function runOn(channel: number, platform?: string): void {
  const app = platform && { platform, os: platform === 'ios' ? 'iOS' : 'Android' };
  vi.stubGlobal('hostApp', app || undefined);
  debugConfig.isForceDeveloper = app ? 1 : 0;
  for (const entry of [login, pay, share, bannerAd, gridAd, videoAd, device, systemInfo, voice])
    Object.assign(entry, { _ins: null });
  game.PFID = channel;
  game.ISAPP = platform === 'ios' || platform === 'android' ? 1 : 0;
  initChannel(channel);
}
/** The host refuses each call the given number of times. With "forgotten" before the call's name it doesn't reply. */
const refuse = (refused: Record<string, number>): void => {
  const isDue = (what: string): boolean => (refused[what] ?? 0) > 0 && refused[what]!-- > 0;
  play.refuses = isDue;
  play.forgets = (what) => isDue(`forgotten ${what}`);
};
function runMiniGame(refused: Record<string, number> = {}): void {
  playMiniGame();
  refuse(refused);
  runOn(734, 'wechatgame');
}
function runApp(channel: number): void {
  const isApple = channel === 536;
  playShell({ channel, isApple });
  runOn(channel, isApple ? 'ios' : 'android');
}
/** Records the calls to the native shell, which doesn't reply. */
function watchShell(): unknown[][] {
  const calls: unknown[][] = [];
  vi.stubGlobal('nativeShell', { callStaticMethod: (...values: unknown[]) => void calls.push(values) });
  return calls;
}

beforeEach(() => {
  vi.useFakeTimers();
  onTestFinished(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    debugConfig.isForceDeveloper = 1;
  });
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  prepare({ mood: 'willing' });
  apc.game = new GameData();
  apc.sys = new SystemData();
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
/** Milliseconds within which a simulated host replies. */
const REPLY_MS = 200;
async function wait<T>(result: Promise<T>): Promise<T> {
  await after(REPLY_MS);
  return result;
}

const NO_INSETS = { left: 0, right: 0, top: 0, bottom: 0 };
test.each([
  [
    'keeps off the notch that its host tells of',
    { left: 44, right: 800, top: 0, bottom: 354, width: 756, height: 354 },
    { left: 88, right: 88, top: 0, bottom: 42 },
  ],
  ['uses the whole screen if its host names no safe area', undefined, NO_INSETS],
  ['uses the whole screen if the safe area has no width', { ...NO_INSETS, width: 0, height: 0 }, NO_INSETS],
])('a mini-game %s', async (_, safeArea, insets) => {
  runMiniGame();
  const app = wx.getAppBaseInfo();
  wx.getSystemInfoSync = () => ({ ...app, SDKVersion: '3.0.0' });
  wx.getWindowInfo = () => ({ screenWidth: 844, screenHeight: 375, safeArea });
  await wait(apc.sys.initSystemInfo());
  display.setFrame({ width: 844, height: 375, pixelRatio: 2, insets: NO_INSETS });
  const view = initView();
  onTestFinished(() => view.adapter.unCanvasResizeEvent());
  expect(view.insets).toEqual(insets);
});

test.each([
  ['keeps off its host’s menu button', { left: 747, top: 8, width: 87, height: 32 }, { width: 194, height: 80 }],
  ['has the whole corner if its host tells of no menu button', undefined, { width: 0, height: 0 }],
])('a mini-game %s', async (_, menuButton, corner) => {
  runMiniGame();
  // Some hosts tell the size of the device held upright.
  Object.assign(wx, {
    getSystemInfoSync: () => ({ ...wx.getAppBaseInfo(), screenWidth: 375, screenHeight: 844 }),
    getMenuButtonBoundingClientRect: menuButton && (() => menuButton),
  });
  await wait(apc.sys.initSystemInfo());
  display.setFrame({ width: 844, height: 375, pixelRatio: 2, insets: NO_INSETS });
  const view = initView();
  onTestFinished(() => view.adapter.unCanvasResizeEvent());
  expect(view.menuCorner).toEqual({ width: expect.closeTo(corner.width), height: expect.closeTo(corner.height) });
});

test('a mini-game logs in with its host’s code and reports the friend’s card that opened it', async () => {
  runMiniGame({ login: 1 });
  expect(await wait(login.ins.phpLogin({ connect: 0 }))).toEqual({ state: 1, errCode: 2001 });
  loginData.phpDataCrl.appOpenInfo = { scene: 1037, query: { uid: '77', tag: 'newInvite' } };
  expect(await wait(login.ins.phpLogin({ connect: 1 }))).toEqual({ state: 1, errCode: 0 });
  const fields = { code: 'anna', fromUid: '77', connection: 1, network: 'wifi', shareType: '1179' };
  expect(sent).toEqual([['Zeruz.loginCommon', expect.objectContaining(fields)]]);
});

test('on Android the first login uses the vendor’s account, the next start does not', async () => {
  runApp(672);
  SdkUtil.awaitLogin();
  expect([await wait(login.ins.thirdLogin(3)), user.otime]).toEqual([{ code: '1' }, 21]);
  answer = { code: 200, dt: { status: 1003, msg: '休息一下' } };
  expect(await login.ins.phpLogin({ connect: 0 })).toEqual({ state: 2, errCode: 1003 });
  expect([user.noticeMsg, sent[0]![1]]).toMatchObject(['休息一下', { session: 'token', puid: 'anna', age: 21 }]);
  apc.sys.freeLoginKey = 'k';
  await login.ins.phpLogin({ connect: 0 });
  apc.sys.freeLoginKey = '';
  expect(sent[1]).toEqual(['Zeruz.freeLogin', {}]);
});

test('ignores results of earlier logins by the shell', async () => {
  watchShell();
  runOn(537, 'android');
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
  ['covered by the balance', { isenough: '1' }, []],
  ['paid', {}, ['pay']],
])('a mini-game’s order that is %s', async (_, more, payments) => {
  runMiniGame();
  const { requestMidasPayment } = wx;
  const paid: unknown[] = [];
  wx.requestMidasPayment = (options) => {
    paid.push(options.buyQuantity);
    requestMidasPayment(options);
  };
  answer = { code: 200, dt: { res: ['0', '', { sn: 's1', amount: '6', ...more }] } };
  const success = vi.fn();
  pay.ins.payForGame({ use: 6, shopId: 17, applecfg: '', success });
  await after(REPLY_MS);
  expect(success).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ id: 17, orderId: 's1', use: '6' }));
  expect([play.asked, paid]).toEqual([payments, payments.map(() => 60)]);
});

test('shows why an order was refused, without starting a payment', async () => {
  runMiniGame();
  const success = vi.fn();
  for (const res of [[5, '已售罄'], [0, ''], null]) {
    answer = { code: 200, dt: { res } };
    pay.ins.payForGame({ use: 6, shopId: 17, applecfg: '', success });
    await after(REPLY_MS);
  }
  expect([said, success.mock.calls, play.asked]).toEqual([['已售罄', '订单异常', '订单异常'], [], []]);
});

test.each([
  ['may not pay that much', 1001, ['未成年人单次充值不得超过50元'], false],
  ['may pay that much', 1005, [], true],
])('in an app a minor who %s', async (_, code, told, isPaid) => {
  runApp(773);
  user.grow = 0;
  vi.spyOn(tipsUI, 'show').mockImplementation(({ txt }) => void said.push(txt));
  answer = { code: 200, dt: { status: 1, res: { code, message: told[0], sn: 's1', amount: 60 } } };
  GamePayUtil.startPay({ id: 17, use: 60 });
  await after(REPLY_MS);
  expect([said, play.asked.includes('pay')]).toEqual([told, isPaid]);
});

test('renews an expired karaoke login a few times', async () => {
  playPage();
  refuse({ login: Infinity });
  runOn(814);
  answer = { code: 200, dt: { res: [-3, '请重新登录'] } };
  pay.ins.payForGame({ use: 6, shopId: 17, applecfg: '', success: vi.fn() });
  await after(REPLY_MS);
  expect(play.asked).toEqual(['login', 'login', 'login']);
  expect(said.at(-1)).toBe('请重新登录');
});

test('keeps an App Store receipt until its goods are delivered, and delivers it before the next purchase', async () => {
  runApp(536);
  const buy = async (): Promise<void> => {
    pay.ins.payForGame({ use: 6, shopId: 17, applecfg: 'com.beans', success: vi.fn() });
    await after(REPLY_MS);
  };
  // The store has taken the money, but the server doesn't reply.
  answer = { code: 200, dt: { status: 1, res: { sn: 's1', uuid: 'u1' } } };
  const deliver = vi.spyOn(IosBridge, 'cleanSave').mockImplementation(() => {});
  await buy();
  deliver.mockRestore();
  answer = { code: 0 };
  await buy();
  const saved = await IosBridge.getLocalSavePay();
  answer = { code: 200, dt: { status: 1, res: { sn: 's2', uuid: 'u2' } } };
  await buy();
  expect([saved, await IosBridge.getLocalSavePay(), play.asked]).toEqual(['a|b|c|d|e', '', ['pay']]);
  expect(said.slice(-2)).toEqual(['网络异常,请重试', '上次购买的商品已到账']);
  await buy();
  expect(play.asked).toEqual(['pay', 'pay']);
});

test('allows purchases after the server has refused an App Store receipt', async () => {
  runApp(536);
  vi.spyOn(IosBridge, 'getLocalSavePay').mockResolvedValue('refused');
  answer = { code: 200, dt: { status: 3, msg: '凭证无效', res: { sn: 's1', uuid: 'u1' } } };
  pay.ins.payForGame({ use: 6, shopId: 17, applecfg: 'com.beans', success: vi.fn() });
  await after(REPLY_MS);
  expect([said[0], play.asked]).toEqual(['凭证无效', ['pay']]);
});

test('counts a card as shared if the player was away long enough', async () => {
  runMiniGame({ share: 1 });
  const shared = vi.fn();
  for (const calls of [0, 1]) {
    share.ins.helper.setShareCallback(shared);
    share.ins.shareAppMessage({ title: 't', query: '', imageUrl: 'i' });
    await after(4000);
    expect([shared.mock.calls.length, play.asked.includes('请分享到好友或群')]).toEqual([calls, true]);
  }
  expect(shared).toHaveBeenCalledExactlyOnceWith(true, 1);
});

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
  ['plays', {}, ['show', true]],
  ['plays at the second attempt', { video: 1 }, ['show', true]],
  ['will not play', { video: 2 }, ['share']],
  ['has no ad', { ad: 1 }, ['fail 4', false, '未获取到适合的广告，请稍后再试']],
  ['says nothing', { 'forgotten ad': 1 }, ['share']],
])('a mini-game’s host %s', async (_, refused, expected) => {
  runMiniGame(refused);
  const heard: unknown[] = [];
  vi.mocked(toast.show).mockImplementation((text) => void heard.push(text));
  ask(heard);
  await after(30_000);
  expect(heard).toEqual(expected);
  // The next video isn't affected.
  heard.length = 0;
  ask(heard);
  await after(2000);
  expect(heard).toEqual(['show', true]);
});

test.each([787, 789])('channel %i reports that it has no videos', (channel) => {
  runOn(channel, channel === 787 ? 'xiaomigame' : undefined);
  const heard: unknown[] = [];
  ask(heard);
  expect([heard, said]).toEqual([[false], ['未获取到适合的广告，请稍后再试']]);
});

test('native video providers take turns, without those that have no ad unit', () => {
  const calls = watchShell();
  runOn(536, 'ios');
  user.videoAdConfig = [0, 3, 1];
  for (let i = 0; i < 3; i++) ask([]);
  expect(calls.map((values) => values.at(-1))).toEqual(['1', '2', '1']);
});

test('the shell shows a banner of the current provider, and reports the result once', () => {
  const calls = watchShell();
  runOn(672, 'android');
  const banner = bannerAd.ins.getAdIns('normal');
  const onShow = vi.fn();
  for (const state of ['1', '2']) {
    banner.outListener = { onShow };
    banner.show();
    SdkUtil.bannerStateCall(state);
    SdkUtil.bannerStateCall('2');
    if (state === '1') banner.hideAd();
  }
  const text = 'Ljava/lang/String;';
  expect(calls[0]).toEqual([
    'app/util/AdManager',
    'showBanner',
    `(${text.repeat(3)}I)V`,
    expect.any(String),
    '30',
    '',
    1,
  ]);
  expect([onShow.mock.calls, banner.state]).toEqual([[[banner], [null]], 'none']);
});

test('does not show a banner that was hidden while it loaded', async () => {
  runMiniGame();
  SwitchControl.adverOpen.banner = 1;
  const banner = bannerAd.ins.getAdIns('normal');
  const onShow = vi.fn();
  banner.outListener.onShow = onShow;
  banner.show();
  banner.hideAd();
  await after(REPLY_MS);
  expect([play.asked, banner.finalStyle]).toMatchObject([[], { left: 117, top: 200 }]);
  banner.outListener.onShow = onShow;
  banner.show();
  await after(REPLY_MS);
  expect([play.asked, onShow.mock.calls]).toEqual([['picture'], [[banner]]]);
  banner.hideAd();
  await after(REPLY_MS);
});

test('shows the ad beside the table once it has loaded and nothing is in its way', async () => {
  runMiniGame();
  apc.sys.SDKVersion = '2.12.0';
  SwitchControl.adverOpen.lattice = 1;
  gridAd.ins.showAd();
  await after(REPLY_MS);
  gridAd.ins.getAdIns(new Node());
  gridAd.showCondition.resultIsShow = true;
  gridAd.ins.showAd();
  await after(REPLY_MS);
  expect(play.asked).toEqual([]);
  gridAd.showCondition.resultIsShow = false;
  gridAd.ins.showAd();
  await after(REPLY_MS);
  expect(play.asked).toEqual(['picture']);
  gridAd.ins.destroyAd();
  SwitchControl.adverOpen.lattice = 0;
});

test('asks for the microphone the first time the player wants to speak', async () => {
  runMiniGame();
  const clips = vi.fn();
  voice.ins.onStartRecord(() => {});
  voice.ins.onStopRecord(clips);
  for (let press = 0; press < 2; press++) {
    voice.ins.startRecord();
    await after(1000);
    voice.ins.stopRecord();
    await after(REPLY_MS);
  }
  expect(play.asked).toEqual(['getSetting', 'scope.record', 'getSetting', 'record']);
  expect(clips).toHaveBeenCalledTimes(1);
});
