import { expect, test } from 'vitest';
import { apc } from '#client/framework/apc.ts';
import { TestFarm } from '../testing.ts';

test('the market tells of goods that came while nobody looked, until it is opened', async () => {
  const farm = await TestFarm.open({ exp: 5000 });
  const market = apc.ManorShop!;
  const soon = apc.manor!.serverTime + 5;
  market.initData({ shops: [], hireInfo: null, freeRefreshEndTime: soon, watchVideoCount: [0, 3] } as never);
  apc.manor!.RedDotMgr.set(apc.RedDotId.Shop, 0);
  await farm.run(4);
  expect(market.hasNews).toBe(false);
  await farm.run(2);
  expect(market.hasNews).toBe(true);
  void market.open();
  await farm.run(1);
  expect([market.hasNews, apc.ui.get(apc.ManorShopView!) !== null]).toEqual([false, true]);
}, 60_000);
