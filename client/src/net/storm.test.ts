import { expect, test, vi } from 'vitest';
import { user } from '#client/core/data/WxUserData.ts';
import { netTips } from '#client/framework/nettips/net-tips.ts';
import { seeded } from '../../../server/random.ts';
import { login } from '../framework/sdk/login/login-entry.ts';
import { askTestReward, TestNet, testRewards } from './testing.ts';
import { SocketKey, socketUtilsOld } from './websocket/SocketUtils.ts';
import { mainSocket } from './websocket/TovrakSocketClient.ts';

test.each([1, 2, 3])(
  'stays consistent with the server after 200 connection faults and grants nothing twice: %i',
  async (seed) => {
    const random = seeded(seed);
    const upTo = (limit: number): number => Math.floor(random() * limit);
    const net = new TestNet([testRewards]);
    // The player taps the retry button at once.
    vi.spyOn(netTips, 'show').mockImplementation((options) => {
      if (options?.btnCb) setTimeout(options.btnCb, 100);
    });

    let shown = 0;
    mainSocket.createPcc('common', 'S2C_USER_INFO', ({ data }) => (shown = data.coin));
    mainSocket.createPcc('common', 'S2C_UPDATE_MONEY', ({ data }) => (shown = data.money));
    await net.wait(login.ins.phpLogin({ connect: 0 }));
    await net.wait(mainSocket.connect());
    socketUtilsOld.socketMainList[SocketKey.main] = true;

    const answered: number[] = [];
    let asked = 0;
    let waiting = 0;
    const ask = async (): Promise<void> => {
      const type = ++asked;
      waiting++;
      if (await askTestReward(type)) answered.push(type);
      waiting--;
    };
    const FAULTS: (() => Promise<void> | void)[] = [
      () => net.cut(),
      () => net.restart(),
      () => void (net.tearing = true),
      () => void (net.latency = upTo(2) * upTo(2000)),
      async () => {
        net.frozen = true;
        await net.run(upTo(8));
        net.frozen = false;
      },
      async () => {
        net.down = true;
        net.cut();
        await net.run(upTo(8));
        net.down = false;
      },
    ];
    for (let fault = 0; fault < 200; fault++) {
      if (waiting === 0) void ask();
      await net.run(random() * 10);
      await FAULTS[upTo(FAULTS.length)]!();
    }
    net.latency = 0;
    await net.run(60);

    const player = net.server.player(user.uid!);
    const [granted, beans] = net.server.run(() => [player.data('testRewards'), player.data('purse').beans] as const);
    expect(mainSocket.isOnline).toBe(true);
    expect(Object.values(granted).filter((times) => times !== 1)).toEqual([]);
    expect(answered.filter((type) => granted[type] !== 1)).toEqual([]);
    expect(answered.length).toBeGreaterThan(20);
    expect([shown, beans]).toEqual([beans, 50_000 + 10 * Object.keys(granted).length]);
  },
);
