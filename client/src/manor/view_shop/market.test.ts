import { expect, test, vi } from 'vitest';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { WarehouseID } from '#protocol/items.ts';
import { countOf } from '../../../../server/goods.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { RedDotId } from '../core/RedDot/RedDotManager.ts';
import { manorShop } from '../core/shop/ManorShop.ts';
import { TestFarm } from '../testing.ts';
import { ManorShopEmploymentView } from './ManorShopEmploymentView.ts';
import { ManorShopSearchView } from './ManorShopSearchView.ts';
import { ManorShopSelectionView } from './ManorShopSelectionView.ts';
import { ManorShopView } from './ManorShopView.ts';

test('the red point of the market shows new goods until it is opened', async () => {
  const farm = await TestFarm.open({ exp: 5000 });
  const market = manorShop;
  const soon = apc.manor!.serverTime + 5;
  market.initData({ shops: [], hireInfo: null, freeRefreshEndTime: soon, watchVideoCount: [0, 3] } as never);
  apc.manor!.RedDotMgr.set(RedDotId.Shop, 0);
  await farm.run(4);
  expect(market.hasNews).toBe(false);
  await farm.run(2);
  expect(market.hasNews).toBe(true);
  void market.open();
  await farm.run(1);
  expect([market.hasNews, ui.get(ManorShopView) !== null]).toEqual([false, true]);
});

test('a failed jump to the market returns its error without showing it', async () => {
  const farm = await TestFarm.open({ exp: 5000, buildings: [{ id: BuildingID.Market, m: 84, n: 61 }] });
  const said = vi.spyOn(toast, 'show');
  farm.net.frozen = true;
  const visit = manorShop.visit();
  await farm.run(6);
  expect([(await visit).err, said.mock.calls]).toEqual(['请求商城数据错误', []]);
});

test('an open market restocks even if the connection was down at that time', async () => {
  const farm = await TestFarm.open({ exp: 5000, buildings: [{ id: BuildingID.Market, m: 84, n: 61 }] });
  const { server } = farm.net;
  const own = () => server.run(() => farm.player.data('market'));
  void manorShop.open();
  await farm.run(1);
  server.run(() => (own().restock = server.clock.now() + 3000));
  void manorShop.getShopInfoRequest();
  await farm.run(1);
  const before = manorShop.freeRefreshEndTime;
  farm.net.frozen = true;
  await farm.run(25);
  farm.net.frozen = false;
  await farm.run(20);
  expect(manorShop.freeRefreshEndTime).toBeGreaterThan(before);
  expect(manorShop.shops.map(({ sid }) => sid)).toEqual(own().shelves.map(({ sid }) => sid));
});

test("shows the merchant's search and sale after a reconnect, even if the replies were lost", async () => {
  const farm = await TestFarm.open({
    exp: 5000,
    buildings: [{ id: BuildingID.Market, m: 84, n: 61 }],
    bag: { [WarehouseID.Search]: 1 },
  });
  void manorShop.open();
  await farm.run(1);
  void ui.open(ManorShopSearchView, { searchType: 1 });
  await farm.run(1);
  await farm.loseAnswer(ui.get(ManorShopSearchView)!.btn_search);
  const choice = ui.get(ManorShopSelectionView)!;
  expect([ui.get(ManorShopSearchView), choice.list.numItems]).toEqual([null, 3]);
  await farm.loseAnswer(choice.list.content!.children[0]!.getChildByName('btn_buy')!);
  expect(farm.server.run(() => farm.player.data('market').found)).toEqual([]);
  expect(ui.get(ManorShopSelectionView)).toBeNull();
});

test("quick taps on two of the merchant's packages buy only the first", async () => {
  const { Gold } = WarehouseID;
  const farm = await TestFarm.open({ exp: 5000, bag: { [Gold]: 1000 } });
  const owned = () => farm.server.run(() => countOf(farm.player, Gold));
  const before = owned();
  void ui.open(ManorShopEmploymentView);
  await farm.run(1);
  const [day, days] = ui.get(ManorShopEmploymentView)!.list.content!.children;
  farm.net.latency = 200;
  for (const row of [day!, days!]) farm.stage.tap(row.getChildByName('btn_buy')!);
  await farm.run(3);
  expect(before - owned()).toBe(24);
});
