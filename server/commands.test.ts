import { expect, test } from 'vitest';
import { SteppedClock } from './clock.ts';
import { commands } from './commands.ts';
import { Guest } from './guest.ts';
import { openServer } from './open.ts';

test("carries out and answers the commands of the developer's panel", () => {
  const server = openServer({ clock: new SteppedClock() });
  commands(server);
  const guest = new Guest(server);
  const tasks = () => {
    guest.send('manage_task_cmd', 'C2S_TASK_HALL_NEW', { cType: 1 });
    return guest.last('manage_task_cmd', 'S2C_TASK_HALL_NEW')!.mTaskList;
  };
  const beans = (): number => server.run(() => guest.player.data('purse').beans);
  const had = beans();
  const [daily] = tasks().filter(({ taskType, vals }) => taskType === 3 && vals[0] === 0);
  const { taskId, taskType } = daily!;
  guest.send('manage', 'C2S_TEST', { CMD: 'additem', type: [50, 700, 50, -200] });
  guest.send('manage', 'C2S_TEST', { CMD: 'settask', type: [taskType, taskId, 2, 0] });
  expect([beans() - had, tasks().find((task) => task.taskId === taskId)!.vals[0]]).toEqual([500, 2]);
  guest.send('manage', 'C2S_TEST', { CMD: 'clearTaskVal', type: [1] });
  expect(tasks().find((task) => task.taskId === taskId)!.vals[0]).toBe(0);
  guest.send('manage', 'C2S_TEST', { CMD: 'additem', type: [10_001, 40_000] });
  expect(guest.last('manage_hall_cmd', 'S2C_MANOR_UPLV')).toMatchObject({ level: 20, exper: 40_000 });
  guest.send('manage', 'C2S_TEST', { CMD: 'additem', type: [10_001, 4_000_000] });
  expect(guest.last('manage_hall_cmd', 'S2C_MANOR_UPLV')).toMatchObject({ level: 46, exper: 3_687_508 });
  expect(guest.names).toContain('manage C2S_TEST');
});
