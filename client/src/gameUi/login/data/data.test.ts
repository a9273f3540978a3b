import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { game } from '#client/core/data/GameData.ts';
import { ServerType } from '#client/core/data/ServerType.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import type { HttpReply } from '#client/framework/net/http/HttpConfig.ts';
import { storage } from '#client/framework/persist/storage.ts';
import type { LoginRecord } from '#protocol/webApi.ts';
import { ModData } from '../../../common/mod/LobbyState.ts';
import BiReportMgr from '../../../framework/BI_report/BiReportMgr.ts';
import DotData from '../../../framework/dot/DotData.ts';
import { application } from '../../../framework/sdk/app/app-entry.ts';
import { login } from '../../../framework/sdk/login/login-entry.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';
import { httpSend } from '../../../net/http/HttpSend.ts';
import { TestNet } from '../../../net/testing.ts';
import { SocketKey, socketUtilsOld } from '../../../net/websocket/SocketUtils.ts';
import { mainSocket } from '../../../net/websocket/TovrakSocketClient.ts';
import { loginData } from './LoginData.ts';

let net: TestNet;
let reply: HttpReply;
beforeEach(async () => {
  net = new TestNet();
  reply = await net.wait(login.ins.phpLoginRequest(0));
});
const record = (): LoginRecord => reply.dt.res;
const take = (): void => loginData.phpDataCrl.parseUserData(reply);

test('the login sets player, servers and switches', () => {
  record().serverCfg.act.qun = { id: 'g', sourceUrl: 'u' };
  record().serverCfg.matchhost = { svip: 'ws://match', svport: 9 };
  record().info.vip = { vlevel: 1, end: 60 };
  record().serverCfg.mendGType = 0;
  record().serverCfg.powerShow = 0;
  record().versionShield = 1;
  take();
  expect(user).toMatchObject({ uid: record().info.uid, uvip: 1, uvipExpire: Date.now() + 60_000 });
  expect(SwitchControl).toMatchObject({ varsionShield: 1, manorOpen: 0, dayFastCrl: 1, powerShow: 0 });
  expect(socketUtilsOld.getSocketConfig(SocketKey.match)).toMatchObject({ host: 'ws://match', port: '9' });
  expect(ModData.communicationDt).toEqual({ isShow: true, id: 'g', sourceUrl: 'u' });
  expect(BiReportMgr.isOpenBiReport).toBe(true);
  record().serverCfg.act.qun = {};
  take();
  expect(ModData.communicationDt.isShow).toBe(false);
});

test('keeps values that are missing in a reply', () => {
  record().versionShield = 1;
  take();
  const { info, serverCfg } = record();
  const { uname, uvip, puid } = user;
  reply.dt.res = { mkey: 'x', info: { uid: info.uid }, serverCfg: { host: serverCfg.host, manorOpen: 1 } };
  take();
  expect(user).toMatchObject({ uname, uvip, puid, uface: '' });
  expect([SwitchControl.varsionShield, SwitchControl.manorOpen, SwitchControl.continueBombOpen]).toEqual([1, 0, 1]);
});

test.each([
  [734, 0, false],
  [734, 1, true],
  [787, 0, true],
  [789, 0, true],
])('hides video offers on hosts without videos, or if the server asks for it: %i, %i', (channel, asked, isHidden) => {
  const { PFID } = game;
  onTestFinished(() => void (game.PFID = PFID));
  game.PFID = channel;
  record().serverCfg.hideAdvertPfid = asked as 0 | 1;
  take();
  expect(SwitchControl.hideAllAdvert).toBe(isHidden);
});

test.each([
  ['another account', 5, ServerType.WX_ONLINE, 1],
  ['another account on a test server', 5, ServerType.WX_TEST, 0],
  ['nobody', 0, ServerType.WX_ONLINE, 0],
])('updates the customer service chat after a change from %s', (_, last, server, times) => {
  const heard = vi.fn();
  events.on('ONLINE_SERVER_REPLY', heard);
  storage.set('UID', last);
  game.SERVERTYPE = server;
  take();
  expect(heard).toHaveBeenCalledTimes(times);
  events.off('ONLINE_SERVER_REPLY', heard);
  expect(storage.get('UID')).toBe(record().info.uid);
});

test('sends queued records when the page is hidden, and reconnects after more than two seconds', () => {
  const reconnect = vi.spyOn(mainSocket, 'reconnect').mockResolvedValue({ suc: true, errCode: 0 });
  const sent = vi.spyOn(httpSend, 'sendDot').mockResolvedValue(null);
  DotData.data = [{ screen: '1' } as never];
  const listeners = { hide: new Set<() => void>(), show: new Set<() => void>() };
  const { ins } = application;
  vi.spyOn(ins, 'onHide').mockImplementation((listener) => void listeners.hide.add(listener));
  vi.spyOn(ins, 'offHide').mockImplementation((listener) => void listeners.hide.delete(listener));
  vi.spyOn(ins, 'onShow').mockImplementation((listener) => void listeners.show.add(listener));
  vi.spyOn(ins, 'offShow').mockImplementation((listener) => void listeners.show.delete(listener));
  const tell = (event: 'hide' | 'show'): void => listeners[event].forEach((listener) => listener());
  // Each login registers the listeners again.
  for (let logins = 0; logins < 2; logins++) {
    loginData.onGameHide();
    loginData.onGameShow();
  }
  tell('hide');
  expect([sent.mock.calls[0]![0], DotData.data, sys.isOffShow]).toEqual([[{ screen: '1' }], [], true]);
  vi.setSystemTime(Date.now() + 2000);
  tell('show');
  expect([reconnect.mock.calls.length, sys.isOffShow]).toEqual([0, false]);
  tell('hide');
  vi.setSystemTime(Date.now() + 2001);
  tell('show');
  expect(reconnect).toHaveBeenCalledTimes(1);
});
