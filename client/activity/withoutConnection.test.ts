// Pages that are opened without a connection, and requests on a slow one.

import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Node } from '#engine';
import { List } from '#client/framework/list/List.ts';
import { http } from '#client/framework/net/http/http-manager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerClass, UILayer } from '#client/framework/ui/UILayer.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { NewRankView } from '#client/hall/gameRank/main/NewRankView.ts';
import { PowerSelectHall } from '#client/hall/main/sceneChange/PowerSelectHall.ts';
import { PackDialog } from '#client/hall/packDialog/PackDialog.ts';
import { NewShopView } from '#client/shop/core/NewShopView.ts';
import { ExchangeBuyDialog } from '#client/shop/exchange/ExchangeBuyDialog.ts';
import { gameShop } from '#client/shop/ShopControl.ts';
import { TipsDialog } from '#client/src/common/mod/TipsDialog.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { mainSocket } from '#client/src/net/websocket/TovrakSocketClient.ts';
import { rowsOf } from '../../server/configs.ts';
import { award } from '../../server/goods.ts';
import type { Player } from '../../server/player.ts';
import { DailyGiveAwayDialog } from './dailyGiveAway/DailyGiveAwayDialog.ts';
import { ExchangePropDialog } from './exchangeProp/ExchangePropDialog.ts';
import { FlashSaleDialog } from './flashSaleDialog/FlashSaleDialog.ts';
import { LuckyContinuationDialog } from './luckyContinuation/LuckyContinuationDialog.ts';
import { NobleDialog } from './nobleDialog/NobleDialog.ts';
import { NoblePageItem } from './nobleDialog/NoblePageItem.ts';
import { SafeBoxDialog } from './safeBoxDialog/SafeBoxDialog.ts';
import { SignInDialog } from './signinDialog/SignInDialog.ts';
import { TestActivity } from './testing.ts';
import { WinDouDialog } from './winDou/WinDouDialog.ts';

const COUPONS = 2;
const COUNTERS = 51;
const DIAMONDS = 5;
const STAMINA = 99;

let game: TestActivity;
async function openDiamonds(): Promise<Node> {
  void gameShop.show(ShopPage.diamonds);
  await game.run(1);
  return ui.get(NewShopView)!.node_showAreaArr[ShopPage.diamonds]!.getComponent(List)!.getItemByListId(0)!;
}
beforeEach(async () => {
  warehouseConfigTable.appendConfig(rowsOf('cfg_item'));
  game = await TestActivity.prepare();
});
afterEach(() => warehouseConfigTable.datas.clear());

test.each<[string, LayerClass<UILayer>, page: (text: string) => boolean]>([
  ['the bag', PackDialog, (text) => text === '记牌器'],
  ['the sign-in', SignInDialog, (text) => text === '签到'],
  ['the leaderboards', NewRankView, (text) => text === ' x 0'],
  ['the flash sale', FlashSaleDialog, (text) => text.endsWith('元')],
  ['the presents of the day', DailyGiveAwayDialog, (text) => text === '5'],
])('%s loads after a reconnect', async (_, type, isThere) => {
  const { net } = game.lobby.room;
  game.server((player) => award(player, [{ id: COUNTERS, num: 5 }]));
  net.down = true;
  net.cut();
  void ui.open(type);
  await game.run(6);
  expect(game.lobby.stage.texts().some(isThere)).toBe(false);
  net.down = false;
  await game.run(8);
  expect([mainSocket.isOnline, game.lobby.stage.texts().some(isThere)]).toEqual([true, true]);
});

test.each<[string, open: () => Promise<unknown>, happens: (player: Player) => void, text: string]>([
  ['the bag', () => game.open(PackDialog), (player) => award(player, [{ id: COUNTERS, num: 5 }]), '拥有:  10'],
  [
    'the page of purses',
    () => game.open(DailyGiveAwayDialog),
    (player) => void (player.data('purses').videos[1] = player.server.clock.now() / 1000 + 600),
    '视频领取',
  ],
  [
    'the win-bean jar',
    async () => game.open(WinDouDialog, await game.lobby.room.net.wait(socketSend.getWinDouData())),
    (player) => void Object.assign(player.data('beanJar'), { level: 1, end: player.server.clock.now() + 600_000 }),
    '取 出',
  ],
  [
    'the hall of the stamina challenge',
    () => game.open(PowerSelectHall),
    (player) => award(player, [{ id: STAMINA, num: 7 }]),
    '12',
  ],
])('%s shows after a reconnect what has changed meanwhile', async (_, open, happens, text) => {
  const { room, stage } = game.lobby;
  await open();
  expect(stage.texts()).not.toContain(text);
  room.net.cut();
  game.server(happens);
  await room.reconnect();
  await game.run(2);
  expect(stage.texts()).toContain(text);
});

test.each<[string, open: () => Promise<Node>, text: string, change: number]>([
  ['the flash sale', async () => (await game.open(FlashSaleDialog)).btn_buy, '明日再来!', 1],
  ['diamonds that double the first time', openDiamonds, '首次双倍', -1],
])('%s: does not offer again after a reconnect what was just paid for', async (_, open, text, change) => {
  const { room, stage } = game.lobby;
  const button = await open();
  const count = () => stage.texts().filter((one) => one === text).length;
  const before = count();
  await game.tap(button);
  Object.assign(room.net, { down: true });
  room.net.cut();
  await game.tap(ui.get(TipsDialog)!.btn_common_sure, 30);
  room.net.down = false;
  await room.reconnect();
  await game.run(8);
  expect(count() - before).toBe(change);
});

test.each<[string, question: () => Promise<Node>]>([
  [
    'in the shop',
    async () => {
      const goods = { type: 1, id: 1, itemname: '记牌器', price: 80 };
      return (await game.open(ExchangeBuyDialog, goods)).changeBtn_node;
    },
  ],
  ['at the table', async () => (await game.open(ExchangePropDialog)).exchangeItemArr[0]!.getChildByName('btn_get')!],
])('closes the exchange %s after a reconnect if the coupons were spent', async (_, question) => {
  const { net } = game.lobby.room;
  game.server((player) => award(player, [{ id: COUPONS, num: 1000 }]));
  const button = await question();
  const dialog = ui.getDialogs().at(-1)!;
  const line = vi.mocked(http._httpsend);
  const carry = line.getMockImplementation()!;
  line.mockImplementationOnce(async (...call) => {
    await carry(...call);
    net.down = true;
    net.cut();
    return null;
  });
  await game.tap(button, 30);
  expect([game.owns(COUPONS) < 1000, dialog.isValid]).toEqual([true, true]);
  net.down = false;
  await game.lobby.room.reconnect();
  await game.run(8);
  expect(dialog.isValid).toBe(false);
});

test.each<[string, way: () => Promise<Node>]>([
  ['signs in', async () => (await game.open(SignInDialog)).btn_sign],
  ['pays for a draw', async () => (await game.open(LuckyContinuationDialog)).btn_drawOne],
  [
    'takes beans out of the safe',
    async () => {
      const { digits, btn_takeout } = await game.open(SafeBoxDialog);
      await game.tap(digits[3]!);
      return btn_takeout;
    },
  ],
  [
    'claims what a noble gets',
    async () => (await game.open(NobleDialog)).node.getComponentsInChildren(NoblePageItem)[0]!.btn_get,
  ],
])('a player who %s sees the waiting view after a while', async (_, way) => {
  const { net } = game.lobby.room;
  game.server((player) => {
    award(player, [{ id: DIAMONDS, num: 1000 }]);
    player.data('payments').yuan = 6;
    player.data('safeBox').beans = 5000;
  });
  await game.run(1);
  const button = await way();
  net.frozen = true;
  await game.tap(button, 2);
  expect(waits.isShown).toBe(true);
  net.frozen = false;
  await game.run(4);
  expect(waits.isShown).toBe(false);
});
