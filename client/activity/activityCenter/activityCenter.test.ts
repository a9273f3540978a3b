import { expect, test, vi } from 'vitest';
import { type Node, ScrollView } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { redDotCfg } from '#client/src/common/redPoint/RedDotCfg.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { WarehouseID } from '#protocol/items.ts';
import { TestActivity } from '../testing.ts';
import { ActivityDialog } from './ActivityDialog.ts';
import { ActivityItem } from './ActivityItem.ts';
import { ActivitySkyWildItem } from './ActivitySkyWildItem.ts';
import { ActivitySkyWildPokerItem } from './ActivitySkyWildPokerItem.ts';

const SCORE = 72;

const rowsOf = <T>(page: Node, type: new () => T): T[] => page.getComponentsInChildren(type as never) as T[];
const pageOf = (slot: number): Node => ui.get(ActivityDialog)!.activity_page[slot]!.children[0]!;
const hand = (wins: boolean) => ({ pattern: 4, gameType: 40, wins, multiple: 10, change: 0 });

test('steps for payments and spending can be claimed once, and move to the end', async () => {
  const activity = await TestActivity.prepare();
  const { happened } = activity.lobby.room.net.server;
  const dialog = await activity.open(ActivityDialog, 5);
  const shown = () => dialog.activity_item.flatMap((tab, slot) => (tab.active ? [slot] : []));
  expect(shown()).toEqual(expect.arrayContaining([3, 4, 5, 6, 10, 12]));
  activity.server((player) => happened.tell('spent', player, 30));
  await activity.run(0.5);
  expect(user.dayCousumeState).toBe(1);

  dialog._clickItem(5, false, false);
  await activity.run(0.5);
  const first = rowsOf(pageOf(5), ActivityItem)[0]!;
  expect([first.lab_title.string, first.lab_pro.string, first.btn_get.disable]).toEqual([
    '活动期间，每日消费20钻石',
    '20/20',
    false,
  ]);
  await activity.tap(first.btn_get.node);
  expect(await activity.rewards()).toEqual([{ id: SCORE, num: 10, type: 4 }]);
  expect([activity.owns(SCORE), user.dayCousumeState]).toEqual([10, 0]);
  vi.spyOn(toast, 'show');
  void socketSend.getDayCousumeRew(1, 1);
  await activity.run(0.5);
  expect(toast.show).toHaveBeenCalledWith('领取失败');
  expect(activity.owns(SCORE)).toBe(10);
  // Each 50 diamonds give a score of 15, paid out together.
  activity.server((player) => happened.tell('spent', player, 130));
  for (let i = 0; i < 2; i++) {
    void socketSend.getDayCousumeRew(1, 3);
    await activity.run(0.5);
  }
  expect(activity.owns(SCORE)).toBe(55);

  // The last claimable step is below steps that aren't reached yet, so the list scrolls to it.
  void socketSend.getDayCousumeRew(2, 1);
  activity.server((player) => happened.tell('spent', player, 50));
  await activity.run(0.5);
  dialog._clickItem(5, false, false);
  await activity.run(0.5);
  const waiting = rowsOf(pageOf(5), ActivityItem).find(({ btn_get }) => !btn_get.disable)!;
  const window = pageOf(5).getComponentInChildren(ScrollView)!.node.getBoundingBoxToWorld();
  expect(waiting.node.getBoundingBoxToWorld().y).toBeGreaterThanOrEqual(window.y);
});

test('shows the reward of a step even if the page closed before the reply', async () => {
  const activity = await TestActivity.prepare();
  const { net } = activity.lobby.room;
  const dialog = await activity.open(ActivityDialog, 5);
  activity.server((player) => net.server.happened.tell('spent', player, 30));
  dialog._clickItem(5, false, false);
  await activity.run(0.5);
  net.latency = 1000;
  await activity.tap(rowsOf(pageOf(5), ActivityItem)[0]!.btn_get.node, 0.3);
  ui.close(dialog);
  await activity.run(4);
  expect(await activity.rewards()).toEqual([{ id: SCORE, num: 10, type: 4 }]);
});

test('tasks count hands with two wild cards, and give the announced reward', async () => {
  const activity = await TestActivity.prepare();
  const { happened } = activity.lobby.room.net.server;
  const dialog = await activity.open(ActivityDialog, 12);
  activity.server((player) => {
    for (let i = 0; i < 5; i++) happened.tell('played', player, hand(i === 0));
    happened.tell('played', player, { ...hand(true), pattern: 1 });
  });
  await activity.run(0.5);
  const event = rowsOf(pageOf(12), ActivitySkyWildPokerItem);
  expect(event.map(({ lab_pro }) => lab_pro.string)).toEqual(['5/5', '1/10', '5/50', '1/40']);
  const before = activity.owns(WarehouseID.Bean);
  await activity.tap(event[0]!.btn_get);
  expect(await activity.rewards()).toMatchObject([{ id: WarehouseID.Bean, num: 100_000 }]);
  expect([activity.owns(WarehouseID.Bean), redDotCfg.skyWildPokerRedState]).toEqual([before + 100_000, 0]);

  await activity.tap(dialog.activity_item[10]!);
  const [task] = rowsOf(pageOf(10), ActivitySkyWildItem);
  await activity.tap(task!.btn_get);
  await activity.rewards();
  expect([task!.btn_get.active, task!.node_finish.active]).toEqual([false, true]);
  expect(activity.owns(WarehouseID.Bean)).toBe(before + 150_000);
});

test('hides payments in review mode, and lists notices in tabs of their own', async () => {
  const activity = await TestActivity.prepare();
  SwitchControl.varsionShield = 1;
  const dialog = await activity.open(ActivityDialog, 10);
  const shown = () => dialog.activity_item.flatMap((tab, slot) => (tab.active ? [slot] : []));
  expect(shown().filter((slot) => slot >= 3 && slot <= 6)).toEqual([]);
  await activity.tap(dialog.btn_notice);
  expect(shown()).toEqual([7, 9, 14]);
  expect(activity.lobby.stage.texts()).toContain('处罚公告');
});
