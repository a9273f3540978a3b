import { netTips } from '#client/framework/nettips/net-tips.ts';
import { expect, test, vi } from 'vitest';
import { apc } from '#client/framework/apc.ts';
import { say } from '../../../server/messages.ts';
import { give } from '../../../server/purse.ts';
import type { Module } from '../../../server/server.ts';
import { seeded } from '../../../server/random.ts';
import { login } from '../framework/sdk/login/login-entry.ts';
import { TestNet } from './testing.ts';
import { SocketKey, socketUtilsOld } from './websocket/SocketUtils.ts';

declare global {
  interface AccountSections {
    /** How often each reward of this test was granted. */
    testRewards: Record<string, number>;
  }
}

const rewards: Module = (server) => {
  server.keep('testRewards', () => ({}));
  server.on('common', {
    C2S_ADD_REWARD(player, { type }) {
      const granted = player.data('testRewards');
      granted[type] = (granted[type] ?? 0) + 1;
      give(player, { beans: 10 });
      return say('common', 'S2C_ADD_REWARD', { type });
    },
  });
};

test.each([1, 2, 3])(
  '200 faults in a row leave client and server agreeing, and nothing granted twice: %i',
  async (seed) => {
    const random = seeded(seed);
    const upTo = (limit: number): number => Math.floor(random() * limit);
    const net = new TestNet([rewards]);
    // The player presses the retry button at once.
    vi.spyOn(netTips, 'show').mockImplementation((options) => {
      if (options?.btnCb) setTimeout(options.btnCb, 100);
    });

    let shown = 0;
    apc.mainSocket.createPcc('common', 'S2C_USER_INFO', ({ data }) => (shown = data.coin));
    apc.mainSocket.createPcc('common', 'S2C_UPDATE_MONEY', ({ data }) => (shown = data.money));
    await net.wait(login.ins.phpLogin({ connect: 0 }));
    await net.wait(apc.mainSocket.connect());
    socketUtilsOld.socketMainList[SocketKey.main] = true;

    const answered: number[] = [];
    let asked = 0;
    let waiting = 0;
    const ask = async (): Promise<void> => {
      const type = ++asked;
      waiting++;
      if (await apc.socketSend.getAddReward(0, type, 0)) answered.push(type);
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

    const player = net.server.player(apc.user.uid!);
    const [granted, beans] = net.server.run(() => [player.data('testRewards'), player.data('purse').beans] as const);
    expect(apc.mainSocket.isOnline).toBe(true);
    expect(Object.values(granted).filter((times) => times !== 1)).toEqual([]);
    expect(answered.filter((type) => granted[type] !== 1)).toEqual([]);
    expect(answered.length).toBeGreaterThan(20);
    expect([shown, beans]).toEqual([beans, 50_000 + 10 * Object.keys(granted).length]);
  },
);
