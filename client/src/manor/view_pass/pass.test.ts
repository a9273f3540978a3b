import { expect, test, vi } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { SteppedClock } from '#server/clock.ts';
import { Deed, done } from '#server/farm/deeds.ts';
import { award, countOf } from '#server/goods.ts';
import { TipsDialog } from '../../common/mod/TipsDialog.ts';
import { RealTimeMgr } from '../../common/realTimeMgr/RealTimeMgr.ts';
import { SwitchControl } from '../../framework/utils/SwitchControl.ts';
import { FeatureOpenID } from '../../generated/FeatureOpenConfigTable/FeatureOpenID.ts';
import { ManorMapUI } from '../core/map/map_ui/ManorMapUI.ts';
import { ManorPassCrl } from '../core/pass/ManorPassCrl.ts';
import { RedDotId } from '../core/RedDot/RedDotManager.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { TestFarm } from '../testing.ts';
import { ManorPassBuyLvDialog } from './ManorPassBuyLvDialog.ts';
import { manorPassHelper } from './ManorPassHelper.ts';
import { ManorPassPrivilegePage } from './ManorPassPrivilegePage.ts';
import { ManorPassRewardItem } from './ManorPassRewardItem.ts';
import { ManorPassRewardPage } from './ManorPassRewardPage.ts';
import { ManorPassTaskPage } from './ManorPassTaskPage.ts';
import { ManorPassView } from './ManorPassView.ts';

async function openPass(prepare?: (farm: TestFarm) => void) {
  const farm = await TestFarm.open();
  farm.server.run(() => prepare?.(farm));
  void skipManager.skip(SkipID.ManorPassView);
  await farm.run(2);
  const dialog = ui.get(ManorPassView)!;
  return {
    farm,
    dialog,
    has: (id: number) => farm.server.run(() => countOf(farm.player, id)),
    page<T>(type: abstract new () => T, tab: number): T {
      return dialog.pageMap.get(tab)!.getComponent(type)!;
    },
    async turnTo(tab: number): Promise<void> {
      farm.stage.tap(dialog.tabs[tab]!);
      await farm.run(0.5);
    },
  };
}

test('a level gives its reward once, and the advanced pass can be bought after seeing its additional rewards', async () => {
  const { farm, dialog, has, page } = await openPass();
  const { comp_list, btn_buy } = page(ManorPassRewardPage, 0);
  const first = comp_list.getItemByListId(0)!.getComponent(ManorPassRewardItem)!;
  const gold = has(WarehouseID.Gold);
  expect(dialog.tabs[0]!.getChildByName('red_point')!.active).toBe(true);
  farm.stage.tap(first.nd_rewardN.getChildByName('btn_get')!);
  await farm.run(1);
  expect(has(WarehouseID.Gold) - gold).toBe(10);
  expect(first.nd_rewardN.getChildByName('icon_got')!.active).toBe(true);
  expect(dialog.tabs[0]!.getChildByName('red_point')!.active).toBe(false);
  const gain = ui.get(ManorRewardDialog)!;
  expect(gain.rewardInfo.passPropInfo).toHaveLength(1);
  gain.hideSelf();
  await farm.run(1);

  expect(first.nd_rewardH.getChildByName('icon_lock')!.active).toBe(true);
  farm.stage.tap(btn_buy);
  await farm.run(0.6);
  farm.stage.tap(ui.get(TipsDialog)!.btn_common_sure);
  await farm.run(4);
  expect(farm.server.run(() => farm.player.data('pass').isAdvanced)).toBe(true);
  expect(btn_buy.active).toBe(false);
  expect(first.nd_rewardH.getChildByName('btn_get')!.active).toBe(true);
});

test('a bubble explains a reward until the player touches something else', async () => {
  const { farm, dialog, page } = await openPass();
  const { comp_list } = page(ManorPassRewardPage, 0);
  const [bubble] = dialog.bubbles;
  const cell = (level: number) => comp_list.getItemByListId(level)!.getComponent(ManorPassRewardItem)!.nd_rewardH;
  farm.stage.tap(cell(1));
  expect(bubble!.isShown).toBe(true);
  expect(farm.stage.texts()).toContain('开启高级通行证解锁');
  // The second tap of a double tap doesn't close the bubble.
  farm.stage.tap(cell(1));
  expect(bubble!.isShown).toBe(true);
  await farm.run(0.5);
  farm.stage.tap(cell(1));
  expect(bubble!.isShown).toBe(false);
  farm.stage.tap(cell(1));
  farm.stage.tap(cell(2));
  expect(bubble!.isShown).toBe(true);
  farm.stage.tap(dialog.lbl_prize.node);
  expect(bubble!.isShown).toBe(false);
});

test('claims completed tasks automatically, and their points lead to the next level', async () => {
  const { farm, dialog, page, turnTo } = await openPass((own) => {
    own.player.data('pass').points = 80;
    done(own.player, Deed.Win, 0, 3);
  });
  expect(dialog.lbl_exp.string).toMatch(/^80\//);
  const before = manorPassHelper.nowLevel;
  await turnTo(1);
  const { sv_dayTask } = page(ManorPassTaskPage, 1);
  const open = sv_dayTask.numItems;
  await farm.run(4);
  expect(farm.server.run(() => farm.player.data('pass').claimed.length)).toBeGreaterThan(0);
  expect(dialog.lbl_level.string).toBe(String(before + 1));
  expect(sv_dayTask.numItems).toBeLessThanOrEqual(open);
  expect(dialog.tabs[1]!.getChildByName('red_point')!.active).toBe(false);
});

test('sells levels at the price that the dialog shows', async () => {
  const { farm, dialog, has } = await openPass((own) => award(own.player, [{ id: WarehouseID.Diamond, num: 1000 }]));
  farm.stage.tap(dialog.btn_buyLv);
  await farm.run(1);
  const shop = ui.get(ManorPassBuyLvDialog)!;
  farm.stage.tap(shop.btn_plus);
  farm.stage.tap(shop.btn_plus);
  farm.stage.tap(shop.btn_minus);
  expect(shop.addlv).toBe(2);
  const diamonds = has(WarehouseID.Diamond);
  const price = Number(shop.lbl_cost.string);
  farm.stage.tap(shop.btn_buy);
  farm.stage.tap(shop.btn_buy);
  await farm.run(1);
  expect(diamonds - has(WarehouseID.Diamond)).toBe(price);
  expect(dialog.lbl_level.string).toBe('2');
  expect(ui.get(ManorPassBuyLvDialog)).toBeNull();
});

test('shows a bought level after a reconnect, even if the reply was lost', async () => {
  const { farm, dialog, turnTo } = await openPass((own) => award(own.player, [{ id: WarehouseID.Diamond, num: 1000 }]));
  await turnTo(1);
  // Wait until completed tasks are claimed.
  await farm.run(4);
  farm.stage.tap(dialog.btn_buyLv);
  await farm.run(1);
  await farm.loseAnswer(ui.get(ManorPassBuyLvDialog)!.btn_buy);
  expect(dialog.lbl_level.string).toBe('1');
});

test('does not sell levels at an outdated price after tasks have raised the level', async () => {
  const { farm, dialog, has, turnTo } = await openPass((own) => {
    own.player.data('pass').points = 80;
    award(own.player, [{ id: WarehouseID.Diamond, num: 1000 }]);
  });
  await turnTo(1);
  farm.stage.tap(dialog.btn_buyLv);
  await farm.run(4);
  const shop = ui.get(ManorPassBuyLvDialog)!;
  const before = Number(shop.lbl_cost.string);
  const diamonds = has(WarehouseID.Diamond);
  farm.stage.tap(shop.btn_buy);
  await farm.run(1);
  const price = Number(shop.lbl_cost.string);
  expect([has(WarehouseID.Diamond), price > before]).toEqual([diamonds, true]);
  farm.stage.tap(shop.btn_buy);
  await farm.run(1);
  expect([diamonds - has(WarehouseID.Diamond), dialog.lbl_level.string]).toEqual([price, '2']);
});

test("shows the season's privileges in pairs", async () => {
  const { farm, page, turnTo } = await openPass();
  await turnTo(2);
  const { comp_list } = page(ManorPassPrivilegePage, 2);
  expect(comp_list.numItems).toBe(manorPassHelper.privilegeData.length);
  expect(farm.stage.texts()).toContain('挂机收益');
  // The player sees before the purchase that the privilege also needs levels.
  expect(farm.stage.texts()).toContain(`${manorPassHelper.levelWith(3)}级解锁`);
});

test('reopening the pass shows its new state, and the red point stays after closing', async () => {
  const { farm, dialog } = await openPass();
  farm.stage.tap(dialog.btn_close);
  await farm.run(1);
  expect(ui.get(ManorPassView)).toBeNull();
  expect(apc.manor!.RedDotMgr.get(RedDotId.pass)!.state).toBe(1);
  farm.server.run(() => Object.assign(farm.player.data('pass'), { level: 30, points: 0, isAdvanced: true }));
  void skipManager.skip(SkipID.ManorPassView);
  await farm.run(2);
  const again = ui.get(ManorPassView)!;
  expect([again.lbl_level.string, again.lbl_exp.string, again.pb_exp.progress]).toEqual(['30', '', 1]);
});

test('a tap retries loading the pass after a failure', async () => {
  const { dialog, turnTo } = await openPass(
    () => void vi.spyOn(manorPassHelper, 'getPassMainInfo').mockResolvedValueOnce(null),
  );
  expect(dialog.pageMap.size).toBe(0);
  await turnTo(1);
  expect([...dialog.pageMap.keys()]).toEqual([0]);
  expect(dialog.lbl_level.string).toBe('0');
});

test('hides the button of the pass when the season ends', async () => {
  const farm = await TestFarm.open();
  SwitchControl.varsionShield = 0;
  const { moduleInfo } = apc.manor!.featureMgr;
  const button = ui.get(ManorMapUI)!.leftUI.comp_hallLeftAct.btn_arr.find(({ name }) => name === 'btn_pass')!;
  expect(button.getComponent(ManorPassCrl)!.checkShow()).toBe(true);
  moduleInfo.get(FeatureOpenID.Pass)!.closeTime = apc.manor!.serverTime + 2;
  await farm.run(4);
  expect([button.active, moduleInfo.has(FeatureOpenID.Pass)]).toEqual([false, false]);
});

/** Moves the clock past midnight, when the season also ends. */
async function passMidnight(farm: TestFarm): Promise<void> {
  const clock = farm.server.clock.machine as SteppedClock;
  const midnight = 12 * 3_600_000 - (clock.now() % 3_600_000);
  // In small steps, because the server drops a connection that is silent for long.
  for (let left = midnight - 30_000; left > 0; left -= 60_000) {
    clock.advance(Math.min(left, 60_000));
    await farm.run(0.1);
  }
  RealTimeMgr.ins.updateServerTime(clock.now() / 1000);
  manorPassHelper.cycle = 2;
  await farm.run(40);
}

test('shows the rewards of the new season at midnight', async () => {
  const { farm, page } = await openPass();
  const season = manorPassHelper.cycle;
  const before = manorPassHelper.rewardMap;
  await passMidnight(farm);
  expect(manorPassHelper.cycle).toBe(season);
  expect(manorPassHelper.rewardMap).not.toBe(before);
  const first = page(ManorPassRewardPage, 0).comp_list.getItemByListId(0)!.getComponent(ManorPassRewardItem)!;
  expect(first.lv).toBe(0);
});

test('renews the tasks at midnight in China, and the season when it ends', async () => {
  const { farm, dialog, page, turnTo } = await openPass();
  await turnTo(1);
  await farm.run(3);
  const claimed = () => farm.server.run(() => farm.player.data('pass').points);
  expect(claimed()).toBe(10);
  const { moduleInfo } = apc.manor!.featureMgr;
  moduleInfo.delete(FeatureOpenID.Pass);
  await passMidnight(farm);
  const tasks = page(ManorPassTaskPage, 1);
  expect(tasks.lbl_dayTaskTime.string).toMatch(/^23时5/);
  // The login task is already claimed; the others are in their slots.
  const slots = tasks.nd_dayTaskItem.filter((slot) => slot.node.active);
  expect([slots.length, tasks.comp_listTask.numItems, tasks.sv_dayTask.node.active]).toEqual([4, 2, false]);
  farm.stage.tap(slots[0]!.node);
  expect(tasks.nd_taskTips!.btn_go.activeInHierarchy).toBe(true);
  expect(claimed()).toBe(20);
  expect(dialog.lbl_exp.string).toMatch(/^20\/[1-9]/);
  expect(Number(moduleInfo.get(FeatureOpenID.Pass)?.closeTime)).toBeGreaterThan(apc.manor!.serverTime);
});
