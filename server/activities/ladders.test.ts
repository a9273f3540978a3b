import { expect, test } from 'vitest';
import type { Mail } from '#protocol/webApi.ts';
import { dayOf, SteppedClock } from '../clock.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';

const DAY = 24 * 3600 * 1000;
/** An item sold for 6 yuan. */
const BEANS = 1002;

test('sends unclaimed rewards for the payments of a day by mail, once', () => {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server, 'anna');
  const letters = () => (guest.call('VizWx.getMail') as Mail[]).filter(({ title }) => title === '活动奖励');
  const pay = (yuan: number, day = dayOf(clock.now())): void =>
    server.run(() => server.happened.tell('paid', guest.player, { yuan, day }));
  pay(30);
  guest.send('dayActivity', 'C2S_DAY_RECHARGE_REWARD', { id: 1 });
  expect(letters()).toEqual([]);
  for (let day = 0; day < 2; day++) {
    clock.advance(DAY);
    guest.enter();
    expect(letters().map(({ reward }) => reward)).toEqual([
      [
        { id: 50, num: 2_000_000 },
        { id: 53, num: 2 },
      ],
    ]);
  }
  expect(guest.last('dayActivity', 'S2C_ACTIV_ALL_REDDOT_TIP')).toEqual({ tTipID: [2] }); // the month's rewards can still be claimed
  // The payment of another order from yesterday is reported late.
  pay(6);
  clock.advance(DAY);
  guest.enter();
  pay(98, dayOf(clock.now()) - 1);
  expect(letters().map(({ reward }) => reward[0]!.num)).toEqual([2_000_000 + 7_000_000, 400_000, 2_000_000]);
});

test('counts a payment that is reported after midnight for the day of its order', () => {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server, 'anna');
  const yesterday = dayOf(clock.now());
  const pay = (yuan: number): void =>
    server.run(() => server.happened.tell('paid', guest.player, { yuan, day: yesterday }));
  pay(6);
  clock.advance(DAY);
  pay(30);
  const letters = (guest.call('VizWx.getMail') as Mail[]).filter(({ title }) => title === '活动奖励');
  expect(letters.map(({ reward }) => reward[0]!.num)).toEqual([2_000_000, 400_000]);
});

test('lights the red points of completed payment steps and of a score that is enough for a reward', () => {
  const server = openServer();
  const guest = new Guest(server, 'anna');
  const lit = (): number[] =>
    guest.heard
      .filter(({ name }) => name === 'dayActivity S2C_ACTIV_REDDOT_TIP')
      .map(({ data }) => (data as { tipID: number }).tipID)
      .sort((a, b) => a - b);
  guest.order('getorderStatus', guest.order('payorder', BEANS).data!.sn);
  expect(lit()).toEqual([1, 2]);
  guest.forget();
  server.run(() => server.happened.tell('spent', guest.player, 20));
  guest.send('dayActivity', 'C2S_ACTIV_CONSUME_REWARD', { taskID: 1, id: 1 });
  expect(lit()).toEqual([3, 4]);
});
