import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';

const DAY = 86_400_000;
const HOUR = 3_600_000;

test('the sign-in refuses invalid claims, and starts over on a new day and month', () => {
  const clock = new SteppedClock(); // Monday, 5 January, noon in China
  const guest = new Guest(openServer({ clock }), 'anna');
  const claim = (operationType: number, checkInDate = 0, checkActDay = 0): number => {
    guest.send('common', 'C2S_CHECK_IN', { operationType, checkInDate, checkActDay });
    return guest.last('common', 'S2C_CHECK_IN')!.errCode;
  };
  const dates = (): number[] => {
    guest.send('common', 'C2S_VIZ_AND_MANAGE_CHECK_IN', {});
    return guest.last('common', 'S2C_VIZ_AND_MANAGE_CHECK_IN')!.dates;
  };
  expect([claim(4), claim(1), claim(1), claim(4), claim(4)]).toEqual([10, 0, 1, 0, 11]);
  expect([claim(5, 0, 3), claim(5, 0, 4), claim(9)]).toEqual([9, 8, 8]);
  expect([claim(3, 20260105), claim(3, 20260106), claim(3, 20251231), claim(3, 20260100)]).toEqual([4, 4, 4, 4]);
  expect([claim(2, 20260101), claim(2, 20260101)]).toEqual([0, 1]);
  const wait = (ms: number): void => {
    clock.advance(ms);
    guest.enter();
  };
  wait(12 * HOUR); // past midnight
  expect([claim(1), dates()]).toEqual([0, [20260105, 20260101, 20260106]]);
  wait(14 * DAY);
  expect([5, 6, 7, 8, 9].map((day) => claim(2, 20260102 + day))).toEqual([0, 0, 0, 0, 5]);
  wait(14 * DAY);
  expect(dates()).toEqual([]);
  expect([claim(2, 20260201), claim(5, 0, 3)]).toEqual([0, 9]);
});

test('gives members and players with medals more beans at the sign-in', () => {
  const guest = new Guest(openServer({ clock: new SteppedClock() }), 'bert');
  const beans = (operationType: number): number => {
    guest.send('common', 'C2S_CHECK_IN', { operationType });
    return guest.last('common', 'S2C_CHECK_IN')!.reward.find(({ id }) => id === 50)!.cnt;
  };
  const once = beans(1);
  guest.call('inspectVip reward');
  guest.server.run(() => (guest.player.data('medals').tiers = 2));
  expect(beans(4)).toBe(1.6 * once);
});
