import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { Deed, done } from './deeds.ts';
import { setTask } from './tasks.ts';
import { addFields } from './testing.ts';

const DAY = 86_400_000;
const MAIN = 1;
const DAILY = 3;
const DAY_CHEST = 5;
const LOGIN_TODAY = 4000;
const LOGIN_THREE_DAYS = 5000;
const ENTER_TODAY = 4034;

function open() {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server);
  const claim = (taskType: number, taskId: number) => {
    guest.send('manage_task_cmd', 'C2S_FINSH_TASK_NEW', { taskType, taskId });
    return guest.last('manage_task_cmd', 'S2C_FINSH_TASK_NEW')!;
  };
  const hall = () => {
    guest.send('manage_task_cmd', 'C2S_TASK_HALL_NEW', { cType: 1 });
    return guest.last('manage_task_cmd', 'S2C_TASK_HALL_NEW')!;
  };
  return {
    server,
    clock,
    guest,
    claim,
    hall,
    did: (deed: Deed, count = 1) => server.run(() => done(guest.player, deed, 0, count)),
  };
}

test('gives the tasks of the main line one after another, and each reward once', () => {
  const { server, guest, claim, hall, did } = open();
  const [first] = hall().mTaskList.filter(({ taskType }) => taskType === MAIN);
  const beans = (): number => server.run(() => guest.player.data('purse').beans);
  const before = beans();
  expect(claim(MAIN, first!.taskId)).toMatchObject({ errCode: 2 });
  did(Deed.Play);
  const result = claim(MAIN, first!.taskId);
  expect(result).toMatchObject({ errCode: 0, rewards: [{ id: 50, cnt: 50_000 }] });
  expect(result.newTask).toHaveLength(1);
  expect(result.newTask[0]!.taskId).not.toBe(first!.taskId);
  expect(claim(MAIN, first!.taskId)).toMatchObject({ errCode: 1 });
  expect(claim(MAIN, 987_654)).toMatchObject({ errCode: 1 });
  expect(beans() - before).toBe(50_000);
});

test('counts one login a day', () => {
  const { clock, guest, hall } = open();
  const logins = (): number[][] =>
    [LOGIN_TODAY, LOGIN_THREE_DAYS].map((id) => [...hall().mTaskList.find(({ taskId }) => taskId === id)!.vals]);
  guest.enter();
  guest.enter();
  expect(logins()).toEqual([
    [1, 1],
    [1, 3],
  ]);
  clock.advance(DAY);
  guest.enter();
  expect(logins()).toEqual([
    [1, 1],
    [2, 3],
  ]);
});

test('counts a visit on the new day for a player who is on the farm at midnight, once', () => {
  const { clock, guest, hall } = open();
  guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '桃花' });
  const entries = () => {
    guest.send('manage_hall_cmd', 'C2S_GET_MANOR_HOME_INFO', { isBack: true });
    return hall().mTaskList.find(({ taskId }) => taskId === ENTER_TODAY)!.vals[0];
  };
  expect(entries()).toBe(1);
  clock.advance(DAY);
  expect([entries(), entries()]).toEqual([1, 1]);
});

test('opens chests at the points of the day, and starts over on the next day', () => {
  const { clock, guest, claim, hall, did } = open();
  const chest = hall().cycleTaskList.find(({ taskType }) => taskType === DAY_CHEST)!;
  const points = Number(chest.vals[1]);
  expect(claim(DAY_CHEST, chest.taskId)).toMatchObject({ errCode: 2 });
  for (const deed of [Deed.Play, Deed.Win, Deed.WinClassic, Deed.WinSkyAndFloor, Deed.Harvest, Deed.Plant, Deed.Spring])
    did(deed, 100);
  const ready = hall().mTaskList.filter(({ taskType, vals }) => taskType === DAILY && vals[0]! >= vals[1]!);
  for (const { taskId } of ready) expect(claim(DAILY, taskId).errCode).toBe(0);
  expect(hall().actVals[0]).toBeGreaterThanOrEqual(points);
  expect(claim(DAY_CHEST, chest.taskId).errCode).toBe(0);
  expect(claim(DAY_CHEST, chest.taskId).errCode).toBe(1);
  clock.advance(DAY);
  guest.enter();
  expect(hall().actVals[0]).toBe(0);
  expect(claim(DAY_CHEST, chest.taskId).errCode).toBe(2);
  expect(hall().mTaskList.find(({ taskId }) => taskId === ready[0]!.taskId)).toMatchObject({ state: 0 });
});

test('asks only players whose host has a game club to visit it', () => {
  const { server, guest, hall } = open();
  const VISIT = 3002;
  const visit = () => hall().mTaskList.find(({ taskId }) => taskId === VISIT)?.vals;
  // The plain web page uses the same channel number.
  server.run(() => (guest.player.data('session').channel = 734));
  expect(visit()).toBeUndefined();
  server.run(() => (guest.player.data('profile').account = 'host anna'));
  expect(visit()).toEqual([0, 1]);
});

test('counts growing crops for a task about sowing', () => {
  const { server, guest, claim, hall } = open();
  const [ploughing, sowing, WHEAT_SEED] = [1, 2, 1];
  server.run(() => {
    addFields(guest.player);
    setTask(guest.player, ploughing, 0, false);
    guest.player.data('crops')['80,65'] = { id: WHEAT_SEED, start: 1, end: 2 };
  });
  expect(claim(MAIN, ploughing).errCode).toBe(0);
  expect(hall().mTaskList.find(({ taskId }) => taskId === sowing)!.vals).toEqual([1, 1]);
});
