import { beforeEach, describe, expect, test, vi } from 'vitest';
import { engine } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { http } from '#client/framework/net/http/http-manager.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { orders } from '#client/framework/net/orders.ts';
import { netTips } from '#client/framework/nettips/net-tips.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { XObject } from '#client/framework/x-object.ts';
import { login } from '../framework/sdk/login/login-entry.ts';
import { loginData } from '../gameUi/login/data/LoginData.ts';
import { httpSend } from './http/HttpSend.ts';
import './lostOrders.ts';
import { askTestReward, TestNet, testRewards } from './testing.ts';
import { links } from './websocket/openLink.ts';
import { hearPushes } from './websocket/pushes/handlers.ts';
import { SocketKey, socketUtilsOld } from './websocket/SocketUtils.ts';
import { mainSocket } from './websocket/TovrakSocketClient.ts';

let net: TestNet;
beforeEach(() => {
  net = new TestNet([testRewards]);
});

async function enter(): Promise<void> {
  await net.wait(login.ins.phpLogin({ connect: 0 }));
  expect(await net.wait(mainSocket.connect())).toMatchObject({ suc: true, errCode: 0 });
  socketUtilsOld.socketMainList[SocketKey.main] = true;
}

describe('connection to the game server', () => {
  test('logs in, receives pushes in order and sends heartbeats', async () => {
    const heard: string[] = [];
    mainSocket.createPcc('nuvocom', 'S2C_ROOM_ID', () => heard.push('room'));
    mainSocket.createPcc('common', 'S2C_USER_INFO', ({ data }) => heard.push(`beans ${data.coin}`));
    await enter();
    await net.run(1);
    expect(heard).toEqual(['room', 'beans 50000']);
    await net.run(120);
    expect([mainSocket.isOnline, mainSocket.socketID]).toEqual([true, 1]);
  });

  test('calls the push handler of a reply first, then resolves the oldest request', async () => {
    await enter();
    const order: string[] = [];
    mainSocket.createPcc('common', 'S2C_UNLOCK_STATE', ({ data }) => order.push(`push ${data.id}`));
    const ask = async (number: number) => order.push(`reply ${await askTestReward(number)}`);
    await net.wait(Promise.all([ask(1), ask(2)]));
    expect(order).toEqual(['push 1', 'reply 1', 'push 2', 'reply 2']);
  });

  test('passes pushes to a model until it is destroyed, and then only to the next one', async () => {
    await enter();
    const heard: string[] = [];
    const models = ['old', 'new'].map((name) => {
      const model = new XObject();
      hearPushes(model, { common: { S2C_UNLOCK_STATE: ({ id }) => void heard.push(`${name} ${id}`) } });
      return model;
    });
    for (const id of [1, 2]) {
      models.shift()!.destroy();
      await net.wait(askTestReward(id));
    }
    expect(heard).toEqual(['new 1']);
  });

  test('answers a request even if a push handler throws', async () => {
    await enter();
    const failed = vi.spyOn(engine, 'onError').mockImplementation(() => {});
    mainSocket.createPcc('common', 'S2C_UNLOCK_STATE', () => {
      throw new Error('absurd');
    });
    expect(await net.wait(askTestReward(5))).toBe(5);
    expect(failed).toHaveBeenCalledTimes(1);
  });

  test('retries an unanswered claim with the same id, so that it is granted once', async () => {
    await enter();
    const shown = vi.spyOn(toast, 'show');
    const heard = vi.fn();
    mainSocket.createPcc('common', 'S2C_UNLOCK_STATE', heard);
    net.latency = 1300;
    expect(await net.wait(askTestReward(4))).toBe(4);
    // The waiting view has already told the player.
    expect(shown).not.toHaveBeenCalled();
    await net.run(5);
    expect(heard).toHaveBeenCalledTimes(1);
    expect(net.server.run(() => net.server.player(user.uid!).data('purse').beans)).toBe(50_010);
  });

  test('keeps claims pending for minutes without a connection, and grants them once', async () => {
    await enter();
    const shown = vi.spyOn(toast, 'show');
    let retry: unknown;
    vi.spyOn(netTips, 'show').mockImplementation((options) => (retry = options?.btnCb));
    const answer = vi.fn();
    net.latency = 500;
    // The player sees the waiting view, so no toast is shown.
    void waits.for(Promise.all([4, 5].map(askTestReward))).then(answer);
    await net.run(0.6);
    net.frozen = true;
    await net.run(300);
    expect([answer.mock.calls, shown.mock.calls]).toEqual([[], []]);
    net.frozen = false;
    (retry as () => void)();
    await net.run(20);
    expect(answer).toHaveBeenCalledWith([4, 5]);
    expect(net.server.run(() => net.server.player(user.uid!).data('testRewards'))).toEqual({ 4: 1, 5: 1 });
  });

  test('reports at the next login that a claim was granted after the player had left', async () => {
    await enter();
    const shown = vi.spyOn(toast, 'show').mockImplementation(() => {});
    loginData.createPcc();
    net.latency = 500;
    const claimed = askTestReward(4);
    await net.run(0.6);
    mainSocket.disconnect();
    mainSocket.forgetRequests();
    expect(await claimed).toBeNull();
    await enter();
    await net.run(5);
    expect(shown).toHaveBeenLastCalledWith('断线前的操作已成功');
    expect(await net.wait(askTestReward(4))).toBe(4);
    expect(net.server.run(() => net.server.player(user.uid!).data('testRewards'))).toEqual({ 4: 2 });
  });

  test('retries abandoned claims with their old ids', () => {
    const claims = ['a skin', 'a chest'];
    let last = 0;
    const begin = (claim: string): string => orders.begin(claim, () => `${++last}`);
    const numbers = claims.map(begin);
    claims.forEach((claim, at) => orders.leave(claim, numbers[at]!));
    expect(claims.map(begin)).toEqual(numbers);
  });

  test('uses a new id when the same thing is claimed much later', () => {
    const numberOf = (fresh: string): string => orders.begin('the gift of the day', () => fresh);
    const numbers = [0, 60_000, 600_000].map((pause, index) => {
      vi.setSystemTime(Date.now() + pause);
      const number = numberOf(`${index}`);
      orders.leave('the gift of the day', number);
      return number;
    });
    expect(numbers).toEqual(['0', '0', '2']);
  });

  test('redeems a gift code at the next attempt if the reply was lost', async () => {
    await enter();
    const use = async () => (await net.wait(httpSend.exchangeGiftCode('DOUDOU666'), 30)).dt.res;
    const carry = vi.mocked(http._httpsend).getMockImplementation()!;
    vi.mocked(http._httpsend).mockImplementationOnce(async (...call) => {
      await carry(...call);
      net.down = true;
      return null;
    });
    expect(await use()).toBeNull();
    net.down = false;
    await net.run(2);
    expect(await use()).toMatchObject({ code: 200, data: [{ rtp: 50, num: 200_000 }, { rtp: 51 }] });
    expect(await use()).toMatchObject({ message: '该兑换码已使用' });
  });

  test("doesn't send the requests of one login again after the next", async () => {
    await enter();
    net.down = true;
    net.cut();
    const asked = askTestReward(6);
    await net.run(1);
    mainSocket.disconnect();
    mainSocket.forgetRequests();
    expect([await asked, await askTestReward(7)]).toEqual([null, null]);
    net.down = false;
    await enter();
    await net.run(10);
    expect(net.server.run(() => net.server.player(user.uid!).data('testRewards'))).toEqual({});
  });

  test('reconnects after a server restart, a frozen connection and an expired session', async () => {
    await enter();
    const back = async (): Promise<boolean> => {
      await net.run(20);
      return mainSocket.isOnline;
    };
    net.restart();
    expect(await back()).toBe(true);
    net.frozen = true;
    await net.run(15);
    expect(mainSocket.isOnline).toBe(false);
    net.frozen = false;
    expect(await back()).toBe(true);
    net.server.run(() => (net.server.player(user.uid!).data('session').key = 'another'));
    net.cut();
    expect(await back()).toBe(true);
  });

  test("doesn't report a login elsewhere when the reply with the new session was lost", async () => {
    await enter();
    await net.run(31);
    net.server.run(() => (net.server.player(user.uid!).data('session').key = 'another'));
    const carry = vi.mocked(http._httpsend).getMockImplementation()!;
    let lost = 0;
    vi.mocked(http._httpsend).mockImplementation(async (...call) => {
      const answer = await carry(...call);
      return call[1].includes('loginCommon888') && lost++ === 0 ? null : answer;
    });
    net.cut();
    await net.run(10);
    expect([lost, mainSocket.isOnline]).toEqual([2, true]);
  });

  test('reconnects at once, but with pauses if the server keeps closing the connection', async () => {
    await enter();
    const opened = vi.mocked(links.open);
    await net.run(10);
    net.cut();
    await net.run(0.2);
    expect([mainSocket.isOnline, mainSocket.socketID]).toEqual([true, 2]);

    opened.mockClear();
    for (let passed = 0; passed < 30; passed += 0.2) {
      if (mainSocket.isOnline) net.cut();
      await net.run(0.2);
    }
    expect(Math.round(opened.mock.calls.length / 5)).toBe(4);
  });

  test('tells the player about reconnecting, and offers a retry when it gives up', async () => {
    await enter();
    const tips: unknown[] = [];
    let retry = (): void => {};
    vi.spyOn(netTips, 'show').mockImplementation((options) => {
      tips.push(options?.level);
      if (options?.btnCb) retry = options.btnCb;
    });
    net.down = true;
    net.cut();
    await net.run(200);
    expect(tips).toEqual([...Array(11).fill(1), 2, 2]);
    expect([mainSocket.state, mainSocket.isAbort]).toEqual([0, true]);

    retry();
    await net.run(10);
    expect(tips.at(-1)).toBe(2);
    net.down = false;
    const hidden = vi.spyOn(netTips, 'hide');
    retry();
    await net.run(10);
    expect([mainSocket.isOnline, hidden.mock.calls.length]).toEqual([true, 1]);
  });

  test('retries the heartbeat of the session in a single chain until it is stopped', async () => {
    const asked = vi.spyOn(http, '_httpsend');
    net.down = true;
    TovrakHttp.heart();
    void httpSend.SendHeart();
    await net.run(125);
    expect(Math.round(asked.mock.calls.length / 10)).toBe(6);
    TovrakHttp.heart(true);
    asked.mockClear();
    await net.run(125);
    expect(asked).not.toHaveBeenCalled();
  });

  test('ends an attempt to connect on disconnect, and starts a new one on reconnect', async () => {
    await net.wait(login.ins.phpLogin({ connect: 0 }));
    net.latency = 500;
    const first = mainSocket.connect();
    expect(await mainSocket.connect()).toMatchObject({ suc: false, errCode: -2 });
    await net.run(1.5);
    const second = mainSocket.reconnect();
    expect(await net.wait(first)).toMatchObject({ suc: false, errCode: -3 });
    expect(await net.wait(second)).toMatchObject({ suc: true, errCode: 0 });
    expect(await mainSocket.connect()).toMatchObject({ suc: true, errCode: 1 });
    await net.run(10);
    expect([mainSocket.isOnline, mainSocket.socketID]).toEqual([true, 3]);
    mainSocket.disconnect();
    await net.run(60);
    expect(mainSocket.state).toBe(0);
  });
});
