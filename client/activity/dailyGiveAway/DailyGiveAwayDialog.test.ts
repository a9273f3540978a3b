import { beforeEach, expect, test } from 'vitest';
import { ui } from '#client/framework/ui/ui-root.ts';
import { WarehouseID } from '#protocol/items.ts';
import { TestActivity } from '../testing.ts';
import { DailyGiveAwayDialog } from './DailyGiveAwayDialog.ts';
import { DailyGiveAwayGoldPokerItem } from './DailyGiveAwayGoldPokerItem.ts';
import { DailyGiveAwayGoldRewardDialog } from './DailyGiveAwayGoldRewardDialog.ts';
import { DailyGiveAwaySilverRewardDialog } from './DailyGiveAwaySilverRewardDialog.ts';

let game: TestActivity;
beforeEach(async () => {
  game = await TestActivity.prepare();
});

const fill = (steps: Record<2 | 3, number>): void =>
  game.server((player) => void (player.data('purses').steps = steps));

test('the copper bag opens every hour and for a video, and fills the silver bag', async () => {
  const dialog = await game.open(DailyGiveAwayDialog);
  const [, silver, copper] = dialog.nd_purseList;
  const before = game.owns(WarehouseID.Bean);
  await game.tap(copper!.btn_getReward);
  expect(await game.rewards()).toEqual([{ id: WarehouseID.Bean, cnt: 30_000 }]);
  expect([copper!.btn_getReward.active, copper!.btn_tvGetReward.active]).toEqual([false, true]);
  expect(copper!.lbl_pgNum.string).toMatch(/^59分/);
  await game.tap(copper!.btn_tvGetReward);
  await game.rewards();
  expect([game.owns(WarehouseID.Bean) - before, copper!.btn_tvGetReward.active]).toEqual([60_000, false]);
  expect(silver!.pg_area.children.filter(({ active }) => active)).toHaveLength(2);
  game.server((player) => void (player.data('purses').opened -= 3590));
  void dialog.init();
  await game.run(15);
  expect([copper!.btn_getReward.active, copper!.lbl_pgNum.string]).toEqual([true, '']);
});

test('shows the beans of a bag even if the page closed before the reply', async () => {
  const dialog = await game.open(DailyGiveAwayDialog);
  game.lobby.room.net.latency = 500;
  await game.tap(dialog.nd_purseList[2]!.btn_getReward, 0.3);
  ui.close(dialog);
  await game.run(3);
  expect(await game.rewards()).toEqual([{ id: WarehouseID.Bean, cnt: 30_000 }]);
});

test('does not offer a bag again whose reward arrived late', async () => {
  const dialog = await game.open(DailyGiveAwayDialog);
  const copper = dialog.nd_purseList[2]!;
  const { net } = game.lobby.room;
  net.latency = 300;
  await game.tap(copper.btn_getReward, 0.4);
  Object.assign(net, { latency: 0, down: true });
  net.cut();
  await game.run(25);
  expect(copper.btn_getReward.active).toBe(true);
  net.down = false;
  await game.lobby.room.reconnect();
  await game.run(4);
  expect(copper.btn_getReward.active).toBe(false);
});

test('the silver bag pays the drawn multiplier, and stays open until then', async () => {
  fill({ 2: 5, 3: 0 });
  const dialog = await game.open(DailyGiveAwayDialog);
  await game.tap(dialog.nd_purseList[1]!.btn_getReward);
  const wheel = ui.get(DailyGiveAwaySilverRewardDialog)!;
  const before = game.owns(WarehouseID.Bean);
  await game.tap(wheel.btn_lottery);
  await game.tap(wheel.btn_close);
  expect(wheel.isValid).toBe(true);
  await game.run(6);
  const cnt = Number((await game.rewards())[0]!.cnt);
  const lit = wheel.nd_prop.children[wheel.curLightIdx]!.getChildByName('bg_item_reward')!;
  expect([lit.active, lit.children[0]!.label!.string]).toEqual([true, `${cnt / 50_000}倍`]);
  expect([game.owns(WarehouseID.Bean) - before, wheel._isNeedToChangeTv]).toEqual([cnt, true]);
});

test('the gold bag turns exactly two cards, even for quick taps', async () => {
  fill({ 2: 0, 3: 5 });
  const dialog = await game.open(DailyGiveAwayDialog);
  await game.tap(dialog.nd_purseList[0]!.btn_getReward);
  const table = ui.get(DailyGiveAwayGoldRewardDialog)!;
  expect([table.lbl_startBean.string, table.lbl_unit.string]).toEqual(['10', '万']);
  const cards = table.comp_pokerList.content.getComponentsInChildren(DailyGiveAwayGoldPokerItem);
  expect(cards).toHaveLength(21);
  const before = game.owns(WarehouseID.Bean);
  await game.tap(cards[0]!.node, 0.2);
  for (const card of cards.slice(1, 4)) await game.tap(card.node, 0.05);
  await game.run(1);
  const turned = cards.filter(({ nd_light }) => nd_light.active);
  const figures = turned.map((card) => Math.floor(card.getPokerValue() / 10));
  const multiplier = figures.reduce((all, figure) => all * ({ 14: 1, 15: 2, 16: 20, 17: 20 }[figure] ?? figure), 1);
  expect(turned).toHaveLength(2);
  expect(await game.rewards()).toEqual([{ id: WarehouseID.Bean, cnt: 100_000 * multiplier }]);
  expect(game.owns(WarehouseID.Bean) - before).toBe(100_000 * multiplier);
});
