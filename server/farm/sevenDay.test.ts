import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { Deed, done } from './deeds.ts';

const DAY = 86_400_000;
const TASK = 1;
const CHEST = 2;
const FIRST_LOGIN = 1;
const SECOND_LOGIN = 26;
const FIVE_HARVESTS = 10;

function open() {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server);
  return {
    clock,
    server,
    guest,
    home() {
      guest.send('manage_activity_cmd', 'C2S_GET_7DAY_INFO', {});
      return guest.last('manage_activity_cmd', 'S2C_RET_7DAY_INFO')!;
    },
    claim(aType: number, tid: number) {
      guest.send('manage_activity_cmd', 'C2S_GET_FINSH_7DAY', { aType, tid });
      return guest.last('manage_activity_cmd', 'S2C_RET_FINSH_7DAY')!;
    },
  };
}

test('unlocks tasks each day, and ends ten days after the first login', () => {
  const { clock, guest, home, claim } = open();
  guest.enter();
  expect(home().homeData).toMatchObject({ openDay: 1, activeVal: 0, activeId: [] });
  expect(claim(TASK, SECOND_LOGIN)).toMatchObject({ errCode: 1 });
  clock.advance(DAY);
  guest.enter();
  expect(home().homeData!.openDay).toBe(2);
  expect(claim(TASK, SECOND_LOGIN)).toMatchObject({ errCode: 0, addActiveVal: 15 });
  expect(claim(TASK, FIRST_LOGIN)).toMatchObject({ errCode: 0, addActiveVal: 10 });
  expect(claim(TASK, FIRST_LOGIN)).toMatchObject({ errCode: 3 });
  expect(claim(TASK, 999)).toMatchObject({ errCode: -1 });
  expect(claim(CHEST, 1)).toMatchObject({ errCode: 2 });
  expect(home().homeData!.activeVal).toBe(25);
  clock.advance(9 * DAY);
  guest.enter();
  expect(home()).toMatchObject({ errCode: 1, homeData: null });
  expect(claim(TASK, FIRST_LOGIN)).toMatchObject({ errCode: 1 });
  const feature = guest.last('manage_hall_cmd', 'S2C_MODULE_INFO')!.moduleInfo.find(({ moduleId }) => moduleId === 12);
  expect(feature).toMatchObject({ status: 0 });
});

test('ignores deeds from before the first day', () => {
  const { server, guest, home } = open();
  const harvests = (): number => Number(home().homeData!.taskList.find(({ tid }) => tid === FIVE_HARVESTS)!.nowVal);
  server.run(() => {
    guest.player.data('ledger')[Deed.Harvest] = 500;
    Object.assign(guest.player.data('sevenDay'), { start: 0, day: 0 });
  });
  expect(harvests()).toBe(0);
  server.run(() => done(guest.player, Deed.Harvest, 11_001, 5));
  expect(harvests()).toBe(5);
  expect(guest.last('manage_hall_cmd', 'S2C_REDDOT_INFO')!.tipsIds).toEqual([8]);
});

test('opens a chest at its points, once', () => {
  const { server, guest, claim, home } = open();
  home();
  server.run(() => (guest.player.data('sevenDay').tasks = Array.from({ length: 47 }, (_, i) => i + 1)));
  expect(claim(CHEST, 1)).toMatchObject({ errCode: 0, addActiveVal: 0 });
  expect(claim(CHEST, 1)).toMatchObject({ errCode: 3 });
  expect(home().homeData!.activeId).toEqual([1]);
  expect(claim(CHEST, 7)).toMatchObject({ errCode: 2 });
  server.run(() => (guest.player.data('sevenDay').tasks = Array.from({ length: 148 }, (_, i) => i + 1)));
  expect(claim(CHEST, 7).reward.at(-1)).toMatchObject({ id: 21_231 });
  expect(server.run(() => guest.player.data('bag')[21_231])).toBe(1);
});

test('sends unclaimed rewards by mail after the end, once', () => {
  const { clock, server, guest, home } = open();
  guest.enter();
  server.run(() => {
    const all = Array.from({ length: 47 }, (_, i) => i + 1);
    const unclaimed = [FIRST_LOGIN, SECOND_LOGIN];
    Object.assign(guest.player.data('sevenDay'), { tasks: all.filter((id) => !unclaimed.includes(id)), chests: [1] });
  });
  const letters = () =>
    server.run(() => guest.player.data('mail').letters.filter(({ title }) => title === '七日之约奖励'));
  guest.leave();
  // A login after the end of the seven days.
  for (const days of [12, 1]) {
    clock.advance(days * DAY);
    guest.enter();
  }
  expect(home().errCode).toBe(1);
  const goods = [
    { id: 10_000, num: 20 },
    { id: 50, num: 50_000 },
  ];
  expect(letters()).toMatchObject([{ claimed: false, goods }]);
});

test('mails no rewards for deeds after the end', () => {
  const { clock, server, guest } = open();
  server.run(() => (guest.player.data('sevenDay').day += 12));
  clock.advance(20 * DAY);
  guest.enter();
  expect(server.run(() => guest.player.data('mail').letters.map(({ title }) => title))).not.toContain('七日之约奖励');
});
