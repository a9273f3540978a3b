import { expect, test } from 'vitest';
import type { Prefab } from '#engine';
import { PersonalNewDialog } from '#client/activity/personalDialog/PersonalNewDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { res } from '#client/framework/res/res-root.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { Scene } from '#protocol/numbers.ts';
import { Deed, done } from '#server/farm/deeds.ts';
import { SwitchControl } from '../../framework/utils/SwitchControl.ts';
import { AchievementReach } from '../../framework/view/achievementReach/AchievementReach.ts';
import { BuildingID } from '../../generated/BuildingConfigTable/BuildingID.ts';
import { ManorBuildSelectView } from '../core/map/mods/builder/view/ManorBuildSelectView.ts';
import { RedDotId } from '../core/RedDot/RedDotManager.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { TestFarm } from '../testing.ts';
import { ManorShopView } from '../view_shop/ManorShopView.ts';
import { AchievementItem } from './AchievementItem.ts';
import { AchievementManorPage } from './AchievementManorPage.ts';
import './AchievePreviewDialog.ts';

const ACHIEVEMENTS = 2;
const LEVEL_5 = 1;
const LEVEL_10 = 2;
const FIELDS = 19;
const PURCHASES = 88;
const isRed = (): boolean => apc.manor!.RedDotMgr.get(RedDotId.Achievement)?.state === 1;

async function openPage(farm: TestFarm) {
  SwitchControl.varsionShield = 0;
  void ui.waitsOpen(PersonalNewDialog, { uid: user.uid, index: ACHIEVEMENTS });
  await farm.run(2);
  const page = ui.get(PersonalNewDialog)!.node.getComponentInChildren(AchievementManorPage)!;
  return { page, rows: () => page.sv_achievement.content.children.map((row) => row.getComponent(AchievementItem)!) };
}

test('a step is claimed once, and the next one takes its place', async () => {
  const farm = await TestFarm.open({ exp: 200 });
  const { page, rows } = await openPage(farm);
  const [first] = rows();
  expect(first!._data!.aid).toBe(LEVEL_5);
  expect(isRed()).toBe(true);
  farm.stage.tap(first!.btn_get);
  farm.stage.tap(first!.btn_get);
  await farm.run(1);
  expect(farm.server.run(() => farm.player.data('achievements').claimed)).toEqual([LEVEL_5]);
  expect(farm.stage.texts()).toContain('3万');
  expect(page.lbl_starNum.string).toBe('1');
  expect(rows().map((row) => row._data!.aid)).toContain(LEVEL_10);
  expect(rows()[0]!._data!.aid).not.toBe(LEVEL_5);
});

test('stars open one stage after the other, up to the last', async () => {
  const farm = await TestFarm.open();
  farm.server.run(() => {
    farm.player.data('achievements').claimed = Array.from({ length: 190 }, (_, i) => i + 1);
    farm.player.data('achievements').stage = 7;
  });
  const { page } = await openPage(farm);
  expect(page.lbl_star.string).toBe('400');
  for (const next of ['450', '450']) {
    farm.stage.tap(page.btn_get);
    await farm.run(1);
    for (const dialog of ui.getDialogs().slice(1)) ui.close(dialog);
    await farm.run(1);
    expect(page.lbl_star.string).toBe(next);
  }
  expect([page.nd_btn.active, page.sp_get.active]).toEqual([false, true]);
  expect(farm.server.run(() => farm.player.data('achievements').stage)).toBe(9);
});

test('queues completed achievements for the banner, oldest first', async () => {
  const farm = await TestFarm.open();
  const { achievement } = apc.manor!;
  expect(isRed()).toBe(false);
  farm.server.run(() => done(farm.player, Deed.Plant, 11_001, 49));
  await farm.run(0.1);
  expect([achievement.pushCompeleteData.length, achievement.achievementRewards.at(-1)!.nowVal]).toEqual([0, 49]);
  farm.server.run(() => done(farm.player, Deed.Plant, 11_001));
  farm.server.run(() => done(farm.player, Deed.Market, 0, 5));
  await farm.run(0.1);
  const names = achievement.pushCompeleteData.map(({ aid }) => achievement.getConfig(aid)!.taskName);
  expect(names).toEqual(['农田种植', '市场动荡']);
  expect(isRed()).toBe(true);
});

test('the banner shows achievements in turn, and waits for dialogs, card games and menus', async () => {
  const farm = await TestFarm.open();
  SwitchControl.varsionShield = 0;
  const loading = res.load(R.common.overlay.achievementReach);
  await farm.run(0.2);
  const banner = AchievementReach.create((await loading).value as Prefab)!;
  await farm.run(0.1);
  events.emit('ECHO_ACHIEVEIMENT');
  farm.server.run(() => {
    done(farm.player, Deed.Plant, 11_001, 50);
    done(farm.player, Deed.Market, 0, 5);
  });
  await farm.run(1);
  expect(banner.AchievementReachItem.active).toBe(false); // a conversation comes first
  while (ui.getDialogs().length > 0) {
    ui.closeAllDialog();
    await farm.run(1);
  }
  expect([banner.AchievementReachItem.active, banner.lbl_name.string]).toEqual([true, '农田种植']);
  void ui.waitsOpen(ManorRewardDialog, { propInfo: [{ id: 50, num: 1 }] });
  await farm.run(1);
  expect(banner.AchievementReachItem.active).toBe(false);
  ui.get(ManorRewardDialog)!.hideSelf();
  await farm.run(1);
  expect([banner.AchievementReachItem.active, banner.lbl_name.string]).toEqual([true, '农田种植']);
  // Hidden while cards are played.
  TabelState.setMainStatus(GameState.StartGame);
  events.emit('S2C_START_GAME', 0);
  await farm.run(1);
  expect(banner.AchievementReachItem.active).toBe(false);
  TabelState.setMainStatus(GameState.GameOver);
  events.emit('S2C_END_GAME');
  await farm.run(1);
  expect([banner.AchievementReachItem.active, banner.lbl_name.string]).toEqual([true, '农田种植']);
  TabelState.resetMainStatus();
  // Hidden while the lobby's menu is open in its place.
  events.emit('BANNER_PLACE_TAKEN', true);
  expect(banner.AchievementReachItem.active).toBe(false);
  events.emit('BANNER_PLACE_TAKEN', false);
  await farm.run(3.5);
  expect(banner.lbl_name.string).toBe('市场动荡');
  await farm.run(4);
  expect(banner.AchievementReachItem.active).toBe(false);

  // Ignores a tap right after it appears, because that tap was meant for the button below.
  apc.manor!.achievement.pushCompeleteData.push({ aid: PURCHASES, nowVal: 5 });
  await farm.run(0.5);
  for (const isOpen of [false, true]) {
    farm.stage.tap(banner.AchievementReachItem);
    await farm.run(1);
    expect(ui.get(PersonalNewDialog) !== null).toBe(isOpen);
  }
});

test("a step's button leads to its screen and closes the page", async () => {
  const farm = await TestFarm.open({ exp: 5000, buildings: [{ id: BuildingID.Market, m: 84, n: 61 }] });
  for (const [step, screen] of [
    [PURCHASES, () => ui.get(ManorShopView)],
    [FIELDS, () => ui.get(ManorBuildSelectView)],
  ] as const) {
    const { page, rows } = await openPage(farm);
    page.sv_achievement.scrollTo(apc.manor!.achievement.achievementRewards.findIndex(({ aid }) => aid === step));
    await farm.run(0.2);
    farm.stage.tap(rows().find((row) => row._data!.aid === step)!.btn_goto);
    await farm.run(2);
    expect(ui.get(PersonalNewDialog)).toBeNull();
    expect(screen()).not.toBeNull();
  }
});

test.each([
  [100_002, '暂无待收割农田'],
  [100_004, '请先建造市集'],
  ['x' as never, 'skipid异常:x'],
])('refuses the jump %s with the message %s', async (way, why) => {
  await TestFarm.open();
  expect(await apc.manor!.achievement.skipToTarget(way)).toMatchObject({ ok: false, err: why });
  game.SCENE = Scene.Room;
  expect(await apc.manor!.achievement.skipToTarget(way)).toMatchObject({ err: '在牌局中无法前往哦' });
});
