import { expect, test, vi } from 'vitest';
import { Label, Node } from '#engine';
import { today } from '#client/core/data/serverTime.ts';
import { user, WxUserData } from '#client/core/data/WxUserData.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { SwitchControl } from '../framework/utils/SwitchControl.ts';
import { cloudMgr } from './cloundSetting/CloudSettingMgr.ts';
import { ManorRadioManager, RadioSceneType } from './ManorRadioManager.ts';
import { fourGameName, LabelManage, newWildGameName, titleName } from './mod/labels.ts';
import { ModData } from './mod/LobbyState.ts';
import { RealTimeMgr } from './realTimeMgr/RealTimeMgr.ts';
import { redDotCfg } from './redPoint/RedDotCfg.ts';
import { shareCfg } from './ShareCfgMgr.ts';

apc.user = new WxUserData();

test('has names for all levels and titles', () => {
  expect(fourGameName[2]).toBe('四人高级场');
  expect(newWildGameName[0]).toBe('天地癞子新手场');
  expect(LabelManage.Happy_senior).toBe('经典高级场');
  expect(Object.keys(LabelManage)).toHaveLength(84);
  expect([titleName.length, titleName[0], titleName[38]]).toEqual([39, '包身工', '斗神']);
});

test.each([
  [52, '0', 1],
  [41, '1', 1],
  [41, '0', 4],
  [73, '0', 7],
])('selects mode for last game type %i (stamina challenge: %s): %i', (gameType, isEyMode, pattern) => {
  ModData.updatePattern(gameType, isEyMode);
  expect(ModData.nowSelectPattern).toBe(pattern);
});

/** Logs in with these stored settings. Returns the settings that the client writes back. */
function sync(stored: object, switches: { dayFastCrl?: number; gameTypeGuide?: [number, number] } = {}): string[] {
  Object.assign(SwitchControl, { dayFastCrl: 3, gameTypeGuide: [0, 0], ...switches });
  const send = vi.spyOn(TovrakHttp, 'send').mockResolvedValue({ code: 200, dt: { status: 0, res: null } });
  cloudMgr.syncSetting(stored);
  return send.mock.calls.map(([, , body]) => (body as { param: string[] }).param[0]!);
}

test('ignores stored settings of the wrong type, and sets the default mode on the first login of a day', () => {
  Object.assign(cloudMgr.setting, { lastGameType: { gt: 10, date: '' }, isEyMode: '0' });
  expect(sync({ lastGameType: null, isEyMode: 3, unknown: 1, chatTips: 1 })).toHaveLength(1);
  expect(cloudMgr.setting).toMatchObject({ lastGameType: { gt: 10 }, isEyMode: '0', chatTips: 1 });
  expect(cloudMgr.setting).not.toHaveProperty('unknown');

  const written = sync({ lastGameType: { gt: 23, date: 'yesterday' } }, { dayFastCrl: 1 });
  expect(written.map((text) => JSON.parse(text.replaceAll('\\"', '"')))).toContainEqual({
    lastGameType: { gt: 23, date: today() },
  });
  expect(cloudMgr).toMatchObject({ isNeedReportGt: true, setting: { lastGameType: { gt: 40 }, isEyMode: '-1' } });
  expect(ModData.nowSelectPattern).toBe(4);
});

test('applies a new guide to a game type once', () => {
  const stored = { lastGameType: { gt: 10, date: today() }, gameTypeGuide: { gametype: 42, updateTag: 2 } };
  expect(sync(stored, { gameTypeGuide: [42, 3] })).toHaveLength(1);
  expect(cloudMgr.setting).toMatchObject({ lastGameType: { gt: 42 }, gameTypeGuide: { gametype: 42, updateTag: 3 } });
  vi.restoreAllMocks();
  expect(sync(structuredClone(cloudMgr.setting), { gameTypeGuide: [42, 3] })).toEqual([]);
});

test("doesn't keep settings when another account logs in", () => {
  sync({ chatTips: 1, lastGameType: { gt: 42, date: today() } });
  user.uid = 2;
  sync({});
  expect(cloudMgr.setting).toMatchObject({ chatTips: 0, lastGameType: { gt: 10 } });
});

test('chooses picture and title of a share by scene and game pattern', () => {
  const choose = (pathIndex: number, textIndex: number) => [{ pathIndex, textIndex }];
  const info = { 999: choose(3, 1), 2: choose(-1, 1) };
  const share = { pic: { 3: 'three', 7: 'seven' }, text: { 1: 'one' }, urlPrefix: 'p/' };
  const { pic, text, cfg, urlPrefix } = shareCfg;
  Object.assign(shareCfg, share, { cfg: { noLoss: { path: ['7'], text: ['1'], settings: { type: 2, info } } } });
  expect(shareCfg.getTargetCfg({ key: 'noLoss' })).toEqual({ path: 'p/three', text: 'one' });
  expect(shareCfg.getTargetCfg({ key: 'noLoss', gamePattern: 2 })).toEqual({ path: 'p/seven', text: 'one' });
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(shareCfg.getTargetCfg({ key: 'meetGift' })).toEqual({ path: '', text: '' });
  expect(error).toHaveBeenCalledWith('[common]', 'meetGift', ' 无法获取正确配置');
  Object.assign(shareCfg, { pic, text, cfg, urlPrefix });
});

test("uses the server's time instead of the device's", () => {
  vi.useFakeTimers({ now: 1_000_900 });
  const clock = RealTimeMgr.getIns();
  clock.updateServerTime(5000);
  vi.advanceTimersByTime(900);
  clock.updateServerTime(5000); // the same second again: the clock must not go back
  expect([clock.clientTime, clock.clientTimeMs]).toEqual([5000, 5_000_900]);
  vi.setSystemTime(90_000_000); // the player changes the device's time
  vi.advanceTimersByTime(2100);
  expect(clock.clientTime).toBe(5003);
  clock.updateServerTime(1003);
  expect(clock.clientTime).toBe(1003);
});

test.each([
  [86_399, '23:59'],
  [86_400, '1天'],
  [3660, '01:01'],
  [200_000, '2天'],
])('shows %i seconds as %s', (seconds, text) => {
  const label = new Node().addComponent(Label);
  redDotCfg.setTimeLabel(seconds, label);
  expect(label.string).toBe(text);
});

test('keeps separate broadcasts for each scene', () => {
  const radio = new ManorRadioManager();
  const received = vi.fn();
  radio.event.onReceived.on(received);
  radio.addRadio(['a', 'b'], RadioSceneType.Manor);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  radio.addRadio('text' as never, RadioSceneType.Hall);
  expect(received).toHaveBeenCalledTimes(1);
  expect(radio.getRadioListLen(RadioSceneType.Hall)).toBe(0);
  expect([1, 2].map(() => radio.getFirstRadio(RadioSceneType.Manor))).toEqual(['a', 'b']);
});
