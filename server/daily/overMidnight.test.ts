import { expect, test } from 'vitest';
import type { Mail } from '#protocol/webApi.ts';
import { SteppedClock } from '../clock.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';

const SECOND = 1000;
/** Midnight in China's time zone. */
const END_OF_MONTH = Date.UTC(2026, 0, 31, 16);
/** Of a video that starts at the end of the month. */
const LENGTH = 30 * SECOND;
const [DAILY, VIDEO] = [1, 2];

const signIn = (guest: Guest, operationType: number, checkInDate = 0): number => {
  guest.send('common', 'C2S_CHECK_IN', { operationType, checkInDate });
  return guest.last('common', 'S2C_CHECK_IN')!.errCode;
};
const openBox = (guest: Guest): number => {
  guest.send('common', 'C2S_GET_LUCKY_REWARD', { gameType: 10 });
  return guest.last('common', 'S2C_GET_LUCKY_REWARD')!.code;
};
const takeOfTitle = (guest: Guest, cType: number): number => {
  guest.send('manage_hall_cmd', 'C2S_TITLE_LEVEL_REWRD', { cType, tlv: 1 });
  return guest.last('manage_hall_cmd', 'S2C_TITLE_LEVEL_REWRD')!.errCode;
};

test.each<[what: string, before: (guest: Guest) => void, after: (guest: Guest) => number]>([
  ['the second gift of the sign-in', (guest) => void signIn(guest, 1), (guest) => signIn(guest, 4)],
  [
    'the lucky box',
    (guest) => guest.send('common', 'C2S_SHOW_LUCKY_REWARD', { gameType: 10 }),
    (guest) => openBox(guest),
  ],
  [
    "the second gift of a farmer's title",
    (guest) => {
      guest.server.run(() => (guest.player.data('titles').level = 1));
      takeOfTitle(guest, DAILY);
    },
    (guest) => takeOfTitle(guest, VIDEO),
  ],
])('grants %s once for a video that ended after midnight', (_, before, after) => {
  const clock = new SteppedClock(END_OF_MONTH - 10 * SECOND);
  const guest = new Guest(openServer({ clock }), 'anna');
  before(guest);
  clock.advance(LENGTH);
  expect(after(guest)).toBe(0);
  expect(after(guest)).not.toBe(0);
});

test('counts a day made up by a video at the end of a month for the boxes of that month', () => {
  const clock = new SteppedClock(END_OF_MONTH - 10 * SECOND);
  const guest = new Guest(openServer({ clock }), 'anna');
  const makeUp = (...dates: number[]): number[] => dates.map((date) => signIn(guest, 2, date));
  const boxes = () => (guest.call('VizWx.getMail') as Mail[]).filter(({ title }) => title === '签到奖励');
  expect(makeUp(20260128, 20260129)).toEqual([0, 0]);
  clock.advance(LENGTH);
  guest.enter();
  expect([makeUp(20260130, 20260130, 20260131, 20260201), boxes().length]).toEqual([[0, 1, 4, 4], 1]);
  clock.advance(4 * 60 * SECOND);
  guest.enter();
  expect(makeUp(20260127)).toEqual([4]);
});

test.each([
  ['the daily offer', 4010],
  ['the flash sale', 3002],
])('%s ordered before midnight and paid after it counts for the day before', (_, goods) => {
  const clock = new SteppedClock(Date.UTC(2026, 0, 5, 16) - 10 * SECOND);
  const guest = new Guest(openServer({ clock }), 'anna');
  const order = (id = goods): string => guest.order('payorder', id).data!.sn;
  const pay = (sn: string): number => guest.order('getorderStatus', sn).status;
  const [first, second] = [order(), order()];
  clock.advance(LENGTH);
  expect([pay(first), pay(second)]).toEqual([2, 0]);
  const next = goods === 4010 ? 4011 : goods;
  expect([pay(order(next)), guest.order('payorder', next).status, pay(second)]).toEqual([2, 0, 0]);
});
