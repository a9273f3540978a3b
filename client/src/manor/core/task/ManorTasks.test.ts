import { expect, test } from 'vitest';
import { farm as live } from '#client/core/data/farm.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { Hall } from '#client/hall/main/Hall.ts';
import { TestFarm } from '../../testing.ts';
import { ManorTaskType } from './ManorTask.ts';
import { FIRST_TASK } from './ManorTasks.ts';

function play({ server, player }: TestFarm): void {
  const game = { gameType: 10, pattern: 1, wins: true, multiple: 1, change: 100 };
  server.run(() => server.happened.tell('played', player, game));
}

test("shows the new day's tasks in the lobby after the device has slept overnight", async () => {
  const farm = await TestFarm.open();
  void live.manor!.exit();
  await farm.run(3);
  const ready = (): number => live.player!.tasks!.countReady([ManorTaskType.Daily], []);
  play(farm);
  await farm.run(1);
  expect(ready()).toBeGreaterThan(2);
  await farm.sleep(1);
  // Login is itself a task.
  expect(ready()).toBe(1);
});

test('shows the next main task when the connection drops during a claim', async () => {
  const farm = await TestFarm.open();
  const { tasks } = live.player!;
  const shown = (): number | undefined => tasks!.screeningTaskForCondition()[0]?.taskId;
  expect(shown()).toBe(FIRST_TASK);
  play(farm);
  await farm.run(1);
  await farm.loseAnswer(() => tasks!.commandReward(FIRST_TASK, ManorTaskType.Main));
  expect(shown()).toBe(FIRST_TASK + 1);
});

test('marks the farm in the lobby until the first visit', async () => {
  const farm = await TestFarm.open();
  void live.manor!.exit();
  await farm.run(3);
  farm.server.run(() => (farm.player.data('farm').name = ''));
  play(farm);
  await farm.run(1);
  const isMarked = (): boolean => ui.get(Hall)!.bottom.btn_manor.getChildByName('red_point')!.active;
  const before = isMarked();
  void live.player!.tasks!.commandReward(FIRST_TASK, ManorTaskType.Main);
  await farm.run(1);
  expect([before, isMarked()]).toEqual([false, true]);
});

test('counts a hand that ended while the player was disconnected', async () => {
  const farm = await TestFarm.open();
  void live.manor!.exit();
  await farm.run(3);
  farm.net.cut();
  play(farm);
  await farm.reconnect();
  await farm.run(1);
  expect(live.player!.tasks!.get(FIRST_TASK)!.isReady).toBe(true);
});
