import { expect, test, vi } from 'vitest';
import { user } from '#client/core/data/WxUserData.ts';
import '#client/activity/index.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { List } from '#client/framework/list/List.ts';
import { http } from '#client/framework/net/http/http-manager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { AssetsMoney } from '#client/src/common/AssetsMoney.ts';
import { BonusTag } from '#client/src/common/BonusTag.ts';
import { nobleControl } from '#client/src/common/noble/NobleControl.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { WarehouseID } from '#protocol/items.ts';
import { countOf, spend } from '../../server/goods.ts';
import { NewShopView } from './core/NewShopView.ts';
import { buySkin } from './dressUp/skinSale.ts';
import { ExchangeDialog } from './exchange/ExchangeDialog.ts';
import { ExchangeRecordDialog, ExchangeRecordItem } from './exchange/ExchangeRecordDialog.ts';
import { gameShop } from './ShopControl.ts';
import { TestShop } from './testing.ts';

async function openPage(shop: TestShop, page: number): Promise<{ view: NewShopView; cell(index: number): any }> {
  void gameShop.show(page);
  await shop.lobby.run(1);
  const view = ui.get(NewShopView)!;
  const list = view.node_showAreaArr[page]!.getComponent(List)!;
  return { view, cell: (index) => list.getItemByListId(index) };
}

test('delivers a paid pack of beans, which counts for the noble level', async () => {
  const shop = await TestShop.open();
  const { cell } = await openPage(shop, 0);
  const { coin } = user.updateNewRich;
  shop.lobby.stage.tap(cell(1));
  await shop.agree();
  const bought = user.updateNewRich.coin - coin;
  expect([bought, user.pamt, nobleControl.nobleLv, shop.said]).toEqual([7_200_000, 6, 2, ['购买成功!']]);
  // The first purchase has used up the bonus.
  expect(cell(1).find('nd_head/fristDouble_node').active).toBe(false);
  gameShop.hide();
});

test('hides the screen behind the shop while it opens', async () => {
  const shop = await TestShop.open();
  void gameShop.show(0);
  const seen = new Set<number | undefined>();
  for (let frame = 0; frame < 60; frame++) {
    await shop.lobby.run(1 / 60);
    seen.add(ui.get(NewShopView)?.nd_bgMask?.opacity);
  }
  seen.delete(undefined);
  expect([...seen]).toEqual([255]);
  gameShop.hide();
});

test('a double tap on the beans only opens the shop', async () => {
  const shop = await TestShop.open();
  void gameShop.show(ShopPage.beans);
  while (!ui.get(NewShopView)) await shop.lobby.run(0.05);
  vi.spyOn(SwitchControl, 'isReviewed', 'get').mockReturnValue(false);
  const leadsOn = vi.spyOn(moduleDispatcher, 'showShop').mockResolvedValue(undefined as never);
  const { nd_diamondInfo: slot } = ui.get(NewShopView)!.node.getComponentInChildren(AssetsMoney)!;
  for (const calls of [0, 1]) {
    shop.lobby.stage.tap(slot!);
    expect(leadsOn).toHaveBeenCalledTimes(calls);
    await shop.lobby.run(1);
  }
  gameShop.hide();
});

test('updates the shop when the player becomes a member', async () => {
  const shop = await TestShop.open();
  const { cell } = await openPage(shop, 0);
  const tag = (): boolean => cell(2).getComponentInChildren(BonusTag).nd_vip.active;
  expect(tag()).toBe(false);
  const { clock } = shop.lobby.room.net;
  await shop.change((player) => (player.data('membership').cards[0] = { end: clock.now() + 60_000, day: 0 }));
  events.emit('UPDATE_VIP_INFO');
  await shop.lobby.run(0.5);
  expect(tag()).toBe(true);
  gameShop.hide();
});

test('switches pages while the first one is loading', async () => {
  const shop = await TestShop.open();
  const { view } = await openPage(shop, 3);
  view.exchangeInit(0);
  view.exchangeInit(1);
  await shop.lobby.run(1);
  expect(view.node_showAreaArr.findIndex(({ active }) => active)).toBe(1);
  expect(view.node_showAreaArr[1]!.getComponent(List)!.numItems).toBeGreaterThan(0);
  // `SHOP_QUIT` is also sent if the shop isn't closed by its own button.
  const left = vi.fn();
  events.on('SHOP_QUIT', left);
  ui.close(view);
  await shop.lobby.run(0.1);
  events.off('SHOP_QUIT', left);
  expect(left).toHaveBeenCalledOnce();
});

test('sells props for diamonds, and for coupons up to the daily limit', async () => {
  const shop = await TestShop.open([{ id: 2, num: 1000 }]);
  const { cell, view } = await openPage(shop, 3);
  const { diamond } = user.updateNewRich;
  const counters = () => shop.change((player) => player.data('bag')[51] ?? 0);
  const owned = await counters();
  // Shows no diamonds, as if all were still flying to the money bar.
  user.userAssetsUi.diamond = 0;
  shop.lobby.room.net.latency = 300;
  // The reward of a second pack, bought before the first reply, would never be shown.
  for (const index of [0, 1]) {
    shop.lobby.stage.tap(cell(index));
    await shop.lobby.run(0.4);
  }
  shop.lobby.room.net.latency = 0;
  await shop.lobby.run(1);
  expect(await counters()).toBe(owned + 5);
  expect(user.userAssetsUi.diamond).toBe(diamond - 10);

  const exchange = () => shop.lobby.room.net.wait(httpSend.getExchangeReward(1, 5));
  const codes = [(await exchange()).dt.res!.code, (await exchange()).dt.res!.code];
  expect([codes, user.updateNewRich.fuquan]).toEqual([[200, 400], 920]);
  view.exchangeInit(2);
  await shop.lobby.run(1);
  expect(view.rows[2]![4]).toMatchObject({ surplus: 0 });
  void ui.open(ExchangeRecordDialog);
  await shop.lobby.run(1);
  const record = ui.get(ExchangeRecordDialog)!.recordList.getItemByListId(0)!;
  expect(record.getComponent(ExchangeRecordItem)!.reward_label.string).toBe('记牌器(1天)*1');
  ui.closeAllDialog();
  gameShop.hide();
});

test('charges a purchase once if its reply was lost, also after a server restart', async () => {
  const shop = await TestShop.open([{ id: WarehouseID.Diamond, num: 1000 }]);
  const { net } = shop.lobby.room;
  const diamonds = () => shop.change((player) => player.data('purse').diamonds);
  const before = await diamonds();
  const line = vi.mocked(http._httpsend);
  const carry = line.getMockImplementation()!;
  line.mockImplementationOnce(async (...call) => {
    await carry(...call);
    net.restart();
    net.down = true;
    setTimeout(() => (net.down = false), 5000);
    return null;
  });
  const { dt } = await net.wait(httpSend.mnExchange(1, 1));
  expect([dt.res!.code, before - (await diamonds())]).toEqual([200, 60]);
  await net.wait(httpSend.mnExchange(1, 1));
  expect(before - (await diamonds())).toBe(120);
});

test('keeps the typed text when a delivery is refused', async () => {
  const shop = await TestShop.open([{ id: 2, num: 2000 }]);
  const { net } = shop.lobby.room;
  const offers = (await net.wait(httpSend.getExchangeInitData())).dt.res!.data;
  const card = offers.find(({ needMobile, needAddress }) => needMobile === 1 && needAddress === 0)!;
  const goods = { type: 1, id: card.id, itemname: card.name, price: card.use, itemsp: null, isPhone: true };
  void ui.open(ExchangeDialog, goods);
  await shop.lobby.run(1);
  const form = ui.get(ExchangeDialog)!;
  const send = async (phone: string) => {
    form.phoneEditbox.string = phone;
    shop.lobby.stage.tap(form.changebtn_node);
    await shop.lobby.run(1);
    await shop.agree();
  };
  await send('1380013800');
  expect([form.isValid, form.phoneEditbox.string, user.updateNewRich.fuquan]).toEqual([true, '1380013800', 2000]);
  await send('13800138000');
  expect([form.isValid, user.updateNewRich.fuquan]).toEqual([false, 0]);
});

test('buying diamonds with clothes uses up their first-purchase bonus', async () => {
  const shop = await TestShop.open();
  await shop.change((player) => spend(player, [{ id: 5, num: countOf(player, 5) }]));
  const { view } = await openPage(shop, 1);
  const doubling = () => view.rows[1]!.filter(({ firstDouble }) => firstDouble === 1).length;
  const before = doubling();
  const { data } = (await shop.lobby.room.net.wait(httpSend.getShopDressUp(1))).dt.res!;
  const dearest = data.toSorted((a, b) => b.price - a.price)[0]!;
  void buySkin({ ...dearest, type: 1 }, () => {});
  await shop.agree();
  await shop.agree();
  expect([doubling(), shop.said]).toEqual([before - 1, ['购买成功!']]);
  ui.closeAllDialog();
  gameShop.hide();
});

test('a member card gives daily beans and unlocks the safe box', async () => {
  const shop = await TestShop.open();
  const { net } = shop.lobby.room;
  const box = async (type: number, beans: number) => {
    const reply = await net.wait(socketSend.handleSafeBox(type, beans));
    return reply!.data.code;
  };
  expect(await box(1, 1000)).toBe(3);
  GamePayUtil.startPay({ id: 2001, use: 6 });
  await shop.agree();
  expect([await box(1, 40_000_000), await box(1, 40_000_000), await box(2, 1000)]).toEqual([0, 1, 0]);

  const claim = async () => (await net.wait(httpSend.vipReward(0))).dt.res!.code;
  expect([await claim(), await claim()]).toEqual([200, 400]);
  await shop.days(1);
  expect(await claim()).toBe(200);
  await shop.days(7);
  const cards = (await net.wait(httpSend.initVipNew())).dt.res!.data;
  expect([await claim(), cards[0]!.status]).toEqual([400, 0]);
});
