import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { spend } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { TestTable } from '../tables/testing.ts';

test('beans at stake in a hand can neither be stored nor increased', () => {
  const table = new TestTable();
  const { guest, server } = table;
  guest.call('inspectVip reward');
  const move = (type: number, changeMoney: number): number => {
    guest.send('common', 'C2S_HANDLE_SAFEBOX', { type, changeMoney });
    return guest.last('common', 'S2C_HANDLE_SAFEBOX')!.code;
  };
  server.run(() => (guest.player.data('safeBox').beans = 10_000));
  // A waiting player must not put the beans away: the hand would be without risk.
  expect(move(1, 1_000)).toBe(2);
  table.until('common S2C_START_GAME');
  const purse = () => server.run(() => ({ ...guest.player.data('purse') }));
  const before = purse();
  expect([move(1, 1_000), move(2, 1_000)]).toEqual([2, 2]);
  guest.call('vizShop exchangeXlCoin', 30, 1);
  // Buying a decoration for the farm would also save the beans from a hand that goes badly.
  const buy = () => server.run(() => spend(guest.player, [{ id: 50, num: 1_000 }]));
  expect(buy()).toBe(false);
  expect(purse()).toEqual(before);
  table.playOut();
  expect(buy()).toBe(true);
  expect(move(2, 10_000)).toBe(0);
});

test('stores the winnings of a hand automatically, and nothing else, until that ends', () => {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server, 'anna');
  server.run(() => {
    guest.player.data('safeBox').store = clock.now() + 60_000;
    guest.player.data('purse').beans = 7_000_000;
  });
  const play = (pattern: number, change: number): number[] => {
    const hand = { gameType: 10, pattern, wins: change > 0, multiple: 1, change };
    server.run(() => server.happened.tell('played', guest.player, hand));
    clock.advance(10);
    return server.run(() => [guest.player.data('purse').beans, guest.player.data('safeBox').beans]);
  };
  expect(play(1, -1000)).toEqual([7_000_000, 0]);
  expect(play(3, 0)).toEqual([7_000_000, 0]); // a hand for blood coins moves no beans
  expect(play(1, 5000)).toEqual([6_995_000, 5000]);
  clock.advance(60_000);
  expect(play(1, 5000)).toEqual([6_995_000, 5000]); // the time is over
});
