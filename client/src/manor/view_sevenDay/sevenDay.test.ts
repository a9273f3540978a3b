import { expect, test, vi } from 'vitest';
import { NewPlayerAct } from '#client/activity/noviceGift/NewPlayerAct.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { RedDotId } from '../core/RedDot/RedDotManager.ts';
import { ESevenDayState, SevenDayTaskTarget } from '../core/sevenDay/ManorSevenDayTasks.ts';
import { TestFarm } from '../testing.ts';
import { SevenDayDialog } from './SevenDayDialog.ts';
import { SevenDayItem } from './SevenDayItem.ts';

const { GET, NORMAL, DONE } = ESevenDayState;
const FIRST_LOGIN = 1;

async function open(farm: TestFarm): Promise<SevenDayDialog> {
  void ui.waitsOpen(SevenDayDialog);
  await farm.run(1.5);
  return ui.get(SevenDayDialog)!;
}
const closeRewards = (): void => {
  for (const dialog of ui.getDialogs()) if (!(dialog instanceof SevenDayDialog)) ui.close(dialog);
};

test('claims a reward, opens a chest with its points, and clears the red points', async () => {
  const farm = await TestFarm.open();
  farm.server.run(() => {
    farm.player.data('sevenDay').start--;
    farm.player.data('sevenDay').tasks = Array.from({ length: 45 }, (_, i) => i + 2).concat(147);
    farm.player.data('sevenDay').chests = [2];
  });
  const dialog = await open(farm);
  const isOpen = dialog.nd_select.map((tab) => !tab.getComponent(Button)!.disable);
  expect(isOpen).toEqual([true, true, false, false, false, false, false]);
  const [first] = dialog.sv_list.content.children.map((row) => row.getComponent(SevenDayItem)!);
  expect(first!.lbl_task.string).toBe('累计登录1天');
  const points = Number(dialog.lbl_nowScore.string);
  farm.stage.tap(first!.btn_get);
  await farm.run(1);
  closeRewards();
  await farm.run(0.5);
  expect(dialog.lbl_nowScore.string).toBe(String(points + 10));
  expect(farm.server.run(() => farm.player.data('sevenDay').tasks)).toContain(FIRST_LOGIN);
  expect(dialog.sevenDayInfo.at(-1)!.state).toBe(DONE);

  const [chest] = dialog.giftContent.children;
  farm.stage.tap(chest!);
  await farm.run(1);
  closeRewards();
  await farm.run(0.5);
  expect(farm.server.run(() => farm.player.data('sevenDay').chests)).toEqual([2, 1]);
  expect(chest!.getChildByName('icon_done')!.active).toBe(true);
  farm.stage.tap(dialog.btn_close);
  await farm.run(0.5);
  expect(apc.manor!.RedDotMgr.get(RedDotId.sevenDay)!.state).toBe(0);
});

test('opens the next day at midnight, and closes with a message after the last day', async () => {
  const farm = await TestFarm.open();
  const dialog = await open(farm);
  const said = vi.spyOn(toast, 'show');
  const openDays = (): number => dialog.nd_select.filter((tab) => !tab.getComponent(Button)!.disable).length;
  expect(openDays()).toBe(1);
  await farm.sleep(1);
  expect(openDays()).toBe(2);
  await farm.sleep(9);
  expect([ui.get(SevenDayDialog), said.mock.lastCall]).toEqual([null, ['活动过期']]);
});

test('keeps the gifts for new players after the first seven days', async () => {
  const farm = await TestFarm.open();
  void NewPlayerAct.commandSend((act) => NewPlayerAct.note(act));
  await farm.run(0.5);
  await farm.sleep(11);
  expect(user.newPlayerActEndTime).toBeGreaterThan(serverNow() / 1000);
});

test('opens on the first day with a reward to claim', async () => {
  await TestFarm.open();
  const { sevenDayTasks: tasks } = apc.manor!;
  const [today, later] = [tasks.getTaskByDay(2)[0]!, tasks.getTaskByDay(5)[0]!];
  tasks.openDay = 3;
  tasks.refreshTaskList([{ tid: later.taskId, state: NORMAL, nowVal: later.checkVal }]);
  expect([later.state, tasks.SelectPageID]).toEqual([GET, 1]);
  tasks.refreshTaskList([{ tid: today.taskId, state: NORMAL, nowVal: today.checkVal }]);
  expect(tasks.SelectPageID).toBe(2);
  tasks.refreshTaskList([{ tid: today.taskId, state: DONE, nowVal: 0 }]);
  expect(tasks.isGetReward()).toBe(-1);
});

test("a task's button leads to its place on the farm", async () => {
  const farm = await TestFarm.open();
  const { sevenDayTasks: tasks } = apc.manor!;
  const harvest = [...tasks.cfgTasks.values()].find(
    ({ skipType }) => skipType === (SevenDayTaskTarget.collect as number),
  )!;
  // To an empty field, with a message that crops must be sown first.
  const said = vi.spyOn(toast, 'show');
  expect(await tasks.taskJump({ tId: harvest.taskId })).toMatchObject({ ok: true });
  expect(said.mock.lastCall).toEqual(['请先种植作物']);
  expect(await tasks.taskJump({ tId: 999 })).toMatchObject({ err: 'taskId异常:999' });
  await farm.run(0.1);
});
