import { expect, test, vi } from 'vitest';
import { hearServerTime } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { model } from '#client/room/main/tableinfo/RData.ts';
import { TestShop } from '#client/shop/testing.ts';
import { RoomPayData } from '#client/src/common/gamePush/RoomPayData.ts';
import { GamePayUtil } from '#client/src/framework/sdk/pay/GamePayUtil.ts';
import './index.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { tellOffers } from '../../server/tables/offers.ts';
import { FunPackDialog } from './funPackDialog/FunPackDialog.ts';
import { FunPackItem } from './funPackDialog/FunPackItem.ts';
import { InvestmentGiftDialog } from './investmentGift/InvestmentGiftDialog.ts';
import { LuckyContinuationDialog } from './luckyContinuation/LuckyContinuationDialog.ts';
import { NoviceGiftItem } from './noviceGift/NoviceGiftItem.ts';
import { NoviceGiftPackagesDialog } from './noviceGift/NoviceGiftPackagesDialog.ts';
import { PayOneDialog } from './payOneDialog/PayOneDialog.ts';

const code = async (shop: TestShop, call: Promise<{ dt: { res: { code: number } | null } }>): Promise<number> =>
  (await shop.lobby.room.net.wait(call)).dt.res!.code;

test('the first purchase gives a reward on three days, each once', async () => {
  const shop = await TestShop.open();
  const claim = (day: number) => code(shop, httpSend.getVIzManorFirstChargePayReward(day));
  expect(await claim(1)).toBe(400);
  GamePayUtil.startPay({ id: 3001, use: 6 });
  await shop.agree();
  expect([await claim(1), await claim(1), await claim(2)]).toEqual([200, 400, 400]);
  await shop.days(1);
  expect(await claim(2)).toBe(200);
  GamePayUtil.startPay({ id: 3001, use: 6 });
  await shop.lobby.run(1);
  expect(shop.said.at(-1)).toBe('首充礼包只能购买一次');
});

test('allows one paid investment at a time, beside the free one, for seven days', async () => {
  const shop = await TestShop.open();
  expect(await code(shop, httpSend.getInvestmentGiftActivate(0))).toBe(200);
  GamePayUtil.startPay({ id: 3301, use: 12 });
  await shop.agree();
  GamePayUtil.startPay({ id: 3302, use: 60 });
  await shop.lobby.run(1);
  expect(shop.said.at(-1)).toBe('抱歉，您已激活过一款投资产品');
  const claim = () => code(shop, httpSend.getInvestmentGiftRewards(1));
  const days = [];
  for (let day = 1; day <= 8; day++) {
    days.push(await claim());
    await shop.days(1);
  }
  expect(days).toEqual([200, 200, 200, 200, 200, 200, 200, 400]);
});

test('an open investment offers the next payout at midnight', async () => {
  const shop = await TestShop.open();
  await code(shop, httpSend.getInvestmentGiftActivate(0));
  void ui.open(InvestmentGiftDialog);
  await shop.lobby.run(1);
  const [card] = ui.get(InvestmentGiftDialog)!.cards;
  shop.lobby.stage.tap(card!.but_reward);
  await shop.lobby.run(1);
  expect([card!.but_reward.active, card!.nd_has.active]).toEqual([false, true]);
  await shop.days(1);
  const { room } = shop.lobby;
  await room.reconnect();
  hearServerTime(room.net.clock.now() / 1000);
  await shop.lobby.run(4);
  expect([card!.but_reward.active, card!.lbl_day.string]).toEqual([true, '第二天']);
});

test('a heavy loss can be bought back once', async () => {
  const shop = await TestShop.open();
  const change = -100_000;
  await shop.change((player) => {
    player.data('profile').created = 0;
    player.server.happened.tell('played', player, { gameType: 10, pattern: 1, wins: false, multiple: 1, change });
    tellOffers(player);
  });
  expect(RoomPayData).toMatchObject({ payOneShowType: 1, payOneData: { changeMoney: 100_000 } });
  const { coin } = user.updateNewRich;
  model.resultInfo.propType = 2; // the result panel would offer the lost beans, too
  void ui.open(PayOneDialog, { isClick: false });
  await shop.lobby.run(1);
  shop.lobby.stage.tap(ui.get(PayOneDialog)!.btn_buy);
  await shop.agree();
  expect(user.updateNewRich.coin - coin).toBe(1_500_000);
  expect([ui.get(PayOneDialog), model.resultInfo.propType]).toEqual([null, 3]);
  GamePayUtil.startPay({ id: 3200, use: 1 });
  await shop.lobby.run(1);
  expect(shop.said.at(-1)).toBe('活动已结束');
});

test('shows members how many beans a pack really gave', async () => {
  const shop = await TestShop.open();
  await shop.change((player) => {
    player.data('membership').cards[0] = { end: Infinity, day: -1 };
  });
  const { coin } = user.updateNewRich;
  const showUI = vi.spyOn(ManorRewardDialog, 'showUI');
  void ui.open(FunPackDialog);
  await shop.lobby.run(1);
  const { btn_buy } = ui.get(FunPackDialog)!.sv_pack.node.getComponentInChildren(FunPackItem)!;
  shop.lobby.stage.tap(btn_buy);
  await shop.agree();
  const [beans] = showUI.mock.lastCall![0].propInfo!;
  expect([beans!.num, user.updateNewRich.coin - coin]).toEqual([8_400_000, 8_400_000]);
});

test('the light stops at the drawn prize, and taps are ignored until then', async () => {
  const shop = await TestShop.open([{ id: 5, num: 1000 }]);
  void ui.open(LuckyContinuationDialog);
  await shop.lobby.run(1);
  const dialog = ui.get(LuckyContinuationDialog)!;
  const { diamond } = user.updateNewRich;
  shop.lobby.stage.tap(dialog.btn_drawOne);
  await shop.lobby.run(0.5);
  shop.lobby.stage.tap(dialog.btn_drawTen);
  shop.lobby.stage.tap(dialog.btn_close!);
  expect([dialog._isDrawing, dialog.isValid]).toEqual([true, true]);
  await shop.lobby.run(8);
  expect([dialog._isDrawing, user.updateNewRich.diamond <= diamond - 20 + 100]).toEqual([false, true]);
  const lit = dialog.board.findIndex((cell) => cell.nd_highLight.opacity === 255);
  expect(lit).toBe(dialog._lastSelectId);
});

test('shows the prizes of a paid draw after a reconnect', async () => {
  const shop = await TestShop.open([{ id: 5, num: 1000 }]);
  void ui.open(LuckyContinuationDialog);
  await shop.lobby.run(1);
  const dialog = ui.get(LuckyContinuationDialog)!;
  dialog.btn_aniContinue.isChecked = true;
  const { room } = shop.lobby;
  const { net } = room;
  net.latency = 300;
  shop.lobby.stage.tap(dialog.btn_drawOne);
  await shop.lobby.run(0.4);
  net.latency = 0;
  await room.reconnect();
  await shop.lobby.run(6);
  expect(ui.get(ManorRewardDialog)).toBeTruthy();
  expect(net.server.run(() => net.server.player(user.uid!).data('streak').draws)).toBe(1);
});

test("a double tap on a newcomer's reward claims it once, without an error", async () => {
  const shop = await TestShop.open();
  await shop.change((player) => {
    player.data('novice').done[101] = 3;
  });
  shop.lobby.room.net.latency = 50;
  void ui.open(NoviceGiftPackagesDialog);
  await shop.lobby.run(1);
  const { btn_get } = ui.get(NoviceGiftPackagesDialog)!.nd_task.children[0]!.getComponent(NoviceGiftItem)!;
  for (const pause of [0.05, 1]) {
    shop.lobby.stage.tap(btn_get);
    await shop.lobby.run(pause);
  }
  expect([ui.get(ManorRewardDialog) !== null, shop.said]).toEqual([true, []]);
});
