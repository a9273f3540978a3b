import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { game, GameData } from '#client/core/data/GameData.ts';
import { ServerType } from '#client/core/data/ServerType.ts';
import '#protocol/ProtoType.ts';
import { user, WxUserData } from '#client/core/data/WxUserData.ts';
import { encodePackage, encodeRequest } from '../../net/websocket/goFrames.ts';
import { socketUtilsOld } from '../../net/websocket/SocketUtils.ts';
import { application } from './app/app-entry.ts';
import { debugConfig, isOppoAndroid, isWebKsong, isWebDeveloper, initChannel } from './base/utils/guard.ts';
import { compareSDKVersion, NIL, v4, validate } from './base/utils/sdk-utils.ts';
import { SdkEntryStandard } from './base/utils/standard-entry.ts';
import { PALDevice } from './device/device-base.ts';
import { device } from './device/device-entry.ts';
import { PALFile } from './file/file-base.ts';
import { PALLogin } from './login/login-base.ts';

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  apc.game = new GameData();
  apc.user = new WxUserData();
});

test.each([
  ['2.10', '2.9.9', true],
  ['2.9', '2.9.0', true],
  ['2.9.0', '2.10', false],
  ['2.x', '2.5', true],
  [undefined, '2.5', false],
])('version %s is at least %s: %s', (current, required, serves) => {
  expect(compareSDKVersion(current, required)).toBe(serves);
});

test('creates UUIDs of version 4', () => {
  expect(v4({ rng: () => new Uint8Array(16).fill(255) })).toBe('ffffffff-ffff-4fff-bfff-ffffffffffff');
  expect([v4(), NIL, 'ffffffff-ffff-6fff-bfff-ffffffffffff'].map(validate)).toEqual([true, true, false]);
});

test('uses a default service until the channel is known, then always the same one', () => {
  class Entry extends SdkEntryStandard<{ host: string }> {
    override createReadyIns = () => ({ host: 'own' });
    createBaseIns = () => ({ host: 'plain' });
  }
  const entry = new Entry();
  initChannel(0);
  expect(entry.ins).toEqual({ host: 'plain' });
  expect(entry.ins).not.toBe(entry.ins);
  initChannel(814);
  expect(entry.ins).toEqual({ host: 'own' });
  expect(entry.ins).toBe(entry.ins);
  expect([isWebDeveloper(), isWebKsong(), isOppoAndroid()]).toEqual([true, true, false]);
  debugConfig.isForceDeveloper = 0;
  expect(isWebDeveloper()).toBe(false);
  debugConfig.isForceDeveloper = 1;
});

test('reports functions that a host does not have', async () => {
  const reports: unknown[] = [];
  vi.spyOn(console, 'error').mockImplementation((line) => void reports.push(line));
  expect(await new PALLogin().phpLogin({ connect: 0 })).toEqual({ state: 0, errCode: 0 });
  expect([new PALDevice().model, await new PALFile().rmdir('a', true)]).toEqual(['unknown', false]);
  expect(reports).toEqual([
    'unsupported login.phpLogin.',
    'unsupported getting device.model property.',
    'unsupported file.rmdir.',
  ]);
});

test('reads device and launch query from the browser', async () => {
  onTestFinished(() => void vi.unstubAllGlobals());
  initChannel(734);
  vi.stubGlobal('location', { search: '?tag=friendplay&roomid=123456' });
  vi.stubGlobal('navigator', {
    userAgent: 'Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36',
    onLine: true,
    connection: { effectiveType: '4g' },
    getBattery: async () => ({ level: 0.57, charging: true }),
  });
  expect(application.ins.getLaunchOptionsSync()).toEqual({ query: { tag: 'friendplay', roomid: '123456' } });
  expect(device.ins.model).toBe('Pixel 8');
  expect(await device.ins.updateBatteryInfo()).toEqual({ level: 57, isCharging: true });
  expect(await device.ins.getNetWorkType()).toEqual({ networkType: '4g' });
  vi.stubGlobal('navigator', { onLine: false });
  expect(await device.ins.getNetWorkType()).toEqual({ networkType: 'none' });
  expect(await device.ins.updateBatteryInfo()).toEqual({ level: 57, isCharging: true });
});

test('sends host, player and version to the proxy in the subprotocol', () => {
  Object.assign(user, { uid: 1001 });
  const header = socketUtilsOld.getProxyContent('ws://h/game', '1', 1);
  expect(atob(header.replaceAll('#_&', '='))).toBe(
    'Host:ws://h/game\r\n\r\nPlayerUid:1001 GameId:4 SeriesType:1 playtype:3 Version:10.7.0 VerifyCode:0\r\n',
  );
  Object.assign(game, { SERVERTYPE: ServerType.WX_ONLINE, PFID: 800 });
  expect(atob(socketUtilsOld.getProxyContent('h', '', 1).replaceAll('#_&', '='))).toContain(' playtype:20 ');
});

test('frames of the match servers contain route and number of a request', () => {
  expect([...encodeRequest(300, 'ab', Uint8Array.of(9))]).toEqual([0, 0xac, 2, 2, 97, 98, 9]);
  const handshake = String.fromCharCode(...socketUtilsOld.handShake().subarray(4));
  expect(handshake).toBe('{"sys":{"platform":"8","libVersion":"8","buildNumber":"8","clientVersion":"8"},"user":{}}');
  expect([...socketUtilsOld.handShakeAsk()]).toEqual([2, 0, 0, 2, 0x22, 0x22]);
  expect(socketUtilsOld.scoketDecodeDataForGo(encodePackage(3, new Uint8Array(0)))).toEqual({ cmd: 6, body: null });
  const push = Uint8Array.of(6, 1, 97, 8, 5);
  expect(socketUtilsOld.scoketDecodeDataForGo(encodePackage(4, push))).toMatchObject({ cmd: 5 });
});
