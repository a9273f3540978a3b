// Analytics events and tracking points, up to the request that sends them.

import { beforeEach, expect, test, vi } from 'vitest';
import { sys } from '#engine';
import { GameData } from '#client/core/data/GameData.ts';
import { SystemData } from '#client/core/data/SystemData.ts';
import { user, WxUserData } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { httpSend } from '../net/http/HttpSend.ts';
import BiReportMgr from './BI_report/BiReportMgr.ts';
import BiReportName from './BI_report/BiReportName.ts';
import { crc32 } from './BI_report/crc32.ts';
import { EventReport } from './BI_report/EventReport.ts';
import Dot from './dot/Dot.ts';
import DotData from './dot/DotData.ts';
import { DotFunction } from './dot/DotFunction.ts';
import { SwitchControl } from './utils/SwitchControl.ts';

const { reportName } = BiReportName;
const { dotName } = DotData;

let uploads: { url: string; records: Record<string, any>[] }[];
beforeEach(() => {
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  apc.game = new GameData();
  apc.user = new WxUserData();
  apc.sys = new SystemData();
  Object.assign(user, { uid: 7, openId: 'open', dotLength: 3 });
  EventReport.reset();
  uploads = [];
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
    uploads.push({ url: url as string, records: JSON.parse(Buffer.from(init!.body as string, 'base64').toString()) });
    return new Response('{}');
  });
  BiReportMgr.reportList = [];
  BiReportMgr.onceReportNum = 3;
  BiReportMgr.isOpenBiReport = true;
  sys.storage.remove(`${BiReportMgr.appid[0]}_tovrak_tovrak_bi`);
  sys.storage.remove(`${BiReportMgr.appid[0]}_tovrak_7/trackUserOnly`);
  BiReportMgr.initReport(0);
  BiReportMgr.reportObj!.identify(7);
});

const names = (): string[][] =>
  uploads.map(({ records }) => records.map(({ data, eventName }) => data.tips ?? eventName));

test('sends events in batches, with the record of a new player first', () => {
  BiReportMgr.reportEvent(reportName.Login_In);
  BiReportMgr.reportEvent(reportName.start_server, null, BiReportMgr.reportMode.next);
  BiReportMgr.reportEvent(reportName.success_server, { tips: 'direct' }, BiReportMgr.reportMode.direct);
  expect(names()).toEqual([['用户属性', 'direct']]);
  BiReportMgr.replaceTipsReport({ rData: reportName.inToRoom_stayOtherTime, tipStr: ['玩法资源', 5] });
  expect(names()[1]).toEqual(['php登录完成', '开始链接server', '加载玩法资源停留5秒']);
  const { url, records } = uploads[1]!;
  expect(Object.keys(records[0]!.data)).toEqual(['qe_distinct_id', 'qe_platform', 'qe_client_time', 'tips']);
  expect(url).toMatch(new RegExp(`/sync_json/${BiReportMgr.appid[0]}/[0-9a-f]{32}/1/\\d+$`));
  expect(crc32('123456789')).toBe(0xcbf43926);
});

test("keeps events until the login, and adds the player's id to later ones", () => {
  BiReportMgr.isOpenBiReport = false;
  BiReportMgr.reportEvent(reportName.Login_In);
  BiReportMgr.reportEventDelay(reportName.open_game_event);
  expect(BiReportMgr.reportList).toEqual([{ 进入游戏: { tips: '登录页' } }]);
  BiReportMgr.isOpenBiReport = true;
  BiReportMgr.initEvent();
  events.emit('ON_GAME_HIDE');
  const { data } = uploads[0]!.records.at(-1)!;
  expect(data).toMatchObject({ qe_distinct_id: 7, tips: '登录页', version: '10.7.0', pfids: 7341, openid: 'open' });
});

test("keeps and adds up the player's properties", () => {
  const client = BiReportMgr.reportObj!;
  client.userSet({ beans: 5 }).userAdd({ beans: 3, games: 1 }).userUnset('games');
  expect(client.getUserProperties()).toEqual({ beans: 8 });
  expect(client._sendList.map(({ data }) => [data['#action_type'], data.properties])).toEqual([
    ['userSet', { beans: 5 }],
    ['userAdd', { beans: 3, games: 1 }],
    ['userUnset', { games: 0 }],
  ]);
  expect(new EventReport('', 'other', '', 0)).toBe(client);
});

test('has all events and tracking points', () => {
  expect(Object.keys(reportName)).toHaveLength(249);
  expect(Object.keys(dotName)).toHaveLength(185);
});

test('sends tracking points in batches, and urgent ones by themselves', async () => {
  SwitchControl.dotSwitch = '1';
  Object.assign(DotData, { lastTime: 0, data: [] });
  storage.set('DotLastTime', '41');
  const sent = vi.spyOn(httpSend, 'sendDot').mockResolvedValue(null);
  vi.useFakeTimers({ now: 1000 });
  const screens = () =>
    sent.mock.calls.map(([records]) => records.map((record) => (record as { screen: string }).screen));
  await Dot.pickDot(dotName.tv_start);
  vi.setSystemTime(2000);
  await Dot.pickDot(dotName.loginStepStart, null, { nowDot: true });
  await Dot.pickDot(dotName.tv_end, 'x', { gameType: 12, baseScore: 30 });
  expect(screens()).toEqual([['4545']]);
  await Dot.pickDot(dotName.tv_error);
  expect(screens()[1]).toEqual(['317', '318', '322']);
  expect(sent.mock.calls[1]![0].slice(0, 2)).toEqual([
    { screen: '317', lasttime: 41, network: 'unknown', time: 1000, data: '', gametype: 0, basescore: 0, os: 'unknown' },
    {
      screen: '318',
      lasttime: 2000,
      network: 'unknown',
      time: 2000,
      data: 'x',
      gametype: 12,
      basescore: 30,
      os: 'unknown',
    },
  ]);
  SwitchControl.dotSwitch = '0';
  await Dot.pickDot(dotName.tv_start);
  expect(DotData.data).toEqual([]);
  SwitchControl.dotSwitch = '1';
});

test.each([
  ['a download at -59 dBm', () => DotFunction.forceDbmDot(3, -59), 10047],
  ['a download at -60 dBm', () => DotFunction.forceDbmDot(3, -60), 10048],
  ['a download at -85 dBm', () => DotFunction.forceDbmDot(3, -85), 10049],
  ['a step of an update', () => DotFunction.hotUpdateDot(16), 10016],
  ['a mobile network', () => DotFunction.netTypeInForceUpdateDot('MOBILE', 2), 11011],
])('records %s under its number', (_, record, number) => {
  const picked = vi.spyOn(Dot, 'pickDot').mockResolvedValue();
  record();
  DotFunction.forceDbmDot(3, -1);
  DotFunction.hotUpdateDot(17);
  expect(picked.mock.calls.map(([entry]) => entry[0])).toEqual([number]);
});

test.each([
  ['a prop of the results', () => DotFunction.resultPropPickDot(2, 1), '结算页幸运宝箱记牌器点击'],
  ['a prop that is none', () => DotFunction.resultPropPickDot(7, 1), undefined],
  ['a purchase at the table', () => DotFunction.roomBuyPropDot('CLICK', 5, 4), '结算界面购买记牌器1'],
  ['a purchase of one kind', () => DotFunction.roomBuyPropDot('SUCESS', 94, -1), '对局内成功兑换看底牌（7天）'],
  ['a purchase of three kinds', () => DotFunction.roomBuyPropDot('SUCESS', 52, 1), '对局内成功兑换超级加倍20'],
])('reports %s with its event', (_, record, tips) => {
  record();
  expect(BiReportMgr.reportList[0]?.['点击按钮']?.tips ?? BiReportMgr.reportList[0]?.['活动内点击']?.tips).toBe(tips);
});
