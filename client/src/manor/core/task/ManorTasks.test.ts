import { expect, test } from 'vitest';
import { farm as live } from '#client/core/data/farm.ts';
import { TestFarm } from '../../testing.ts';
import { ManorTaskType } from './ManorTask.ts';
import { FIRST_TASK } from './ManorTasks.ts';

function play({ server, player }: TestFarm): void {
  const game = { gameType: 10, pattern: 1, wins: true, multiple: 1, change: 100 };
  server.run(() => server.happened.tell('played', player, game));
}

test('after a night with a closed lid the lobby shows the tasks of the new day', async () => {
  const farm = await TestFarm.open();
  void live.manor!.exit();
  await farm.run(3);
  const ready = (): number => live.player!.tasks!.countReady([ManorTaskType.Daily], []);
  play(farm);
  await farm.run(1);
  expect(ready()).toBeGreaterThan(2);
  await farm.sleep(1);
  // Whoever is here has logged in.
  expect(ready()).toBe(1);
});

test('a main task whose reward is claimed as the connection drops makes room for the next one', async () => {
  const farm = await TestFarm.open();
  const { tasks } = live.player!;
  const shown = (): number | undefined => tasks!.screeningTaskForCondition()[0]?.taskId;
  expect(shown()).toBe(FIRST_TASK);
  play(farm);
  await farm.run(1);
  await farm.loseAnswer(() => tasks!.commandReward(FIRST_TASK, ManorTaskType.Main));
  expect(shown()).toBe(FIRST_TASK + 1);
});

test('a hand that ended while the line was cut has counted for the tasks when it is back', async () => {
  const farm = await TestFarm.open();
  void live.manor!.exit();
  await farm.run(3);
  farm.net.cut();
  play(farm);
  await farm.reconnect();
  await farm.run(1);
  expect(live.player!.tasks!.get(FIRST_TASK)!.isReady).toBe(true);
});
