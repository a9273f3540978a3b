// Screens and requests of the farm while the connection is down.

import { expect, test } from 'vitest';
import { waits } from '#client/framework/waits/waits-root.ts';
import { TitleReward } from '#protocol/numbers.ts';
import { mainSocket } from '../net/websocket/TovrakSocketClient.ts';
import { ClaimKind } from './core/achievement/ManorAchievement.ts';
import { manorShop } from './core/shop/ManorShop.ts';
import { SkipID, skipManager } from './core/skip/SkipManager.ts';
import { ManorTaskType } from './core/task/ManorTask.ts';
import { TestFarm } from './testing.ts';
import { manorPassHelper } from './view_pass/ManorPassHelper.ts';
import { buyGoods } from './view_warehouse/trade.ts';

test.each<[string, SkipID, page: RegExp]>([
  ['the pass', SkipID.ManorPassView, /^经济通行证$/],
  ['the dialog of the seven-day tasks', SkipID.SevenDayDialog, /^第1天$/],
  ['the dialog of titles', SkipID.ManorPromotionTitleDialog, / 晋升条件$/],
])('%s loads after a reconnect', async (_, page, isThere) => {
  const farm = await TestFarm.open({ exp: 5000 });
  const shows = (): boolean => farm.stage.texts().some((text) => isThere.test(text));
  farm.net.down = true;
  farm.net.cut();
  void skipManager.skip(page);
  await farm.run(6);
  expect(shows()).toBe(false);
  farm.net.down = false;
  await farm.run(8);
  expect([mainSocket.isOnline, shows()]).toEqual([true, true]);
});

test.each<[string, ask: () => Promise<unknown>]>([
  ['the reward of a task', () => apc.manorPlayer!.tasks!.commandReward(4000, ManorTaskType.Daily)],
  ['the reward of an achievement', () => apc.manor!.achievement.getAchievementFnishInfo(ClaimKind.Achievement, 1)],
  ['the reward of a title', () => apc.manorPlayer!.roleTitle.getLevelReward(TitleReward.Day, 1)],
  ['a draw of the lucky house', () => apc.manorPlayer!.lucky.drawReward(1)],
  ['levels of the pass', () => manorPassHelper.getPassBuyLv(1)],
  ['goods for gold bars', () => buyGoods([{ id: 11001, cnt: 1 }])],
  ['new goods for the market', () => manorShop.refreshShopItem(true, false)],
])('requesting %s shows a waiting sign if the reply takes long', async (_, ask) => {
  const farm = await TestFarm.open();
  farm.net.frozen = true;
  void ask();
  await farm.run(2);
  expect(waits.isShown).toBe(true);
  farm.net.frozen = false;
  await farm.run(4);
  expect(waits.isShown).toBe(false);
});
