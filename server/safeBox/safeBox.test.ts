import { expect, test } from 'vitest';
import { TestTable } from '../tables/testing.ts';

test('what is at stake in a hand can neither be put away nor raised', () => {
  const table = new TestTable();
  const { guest, server } = table;
  guest.call('inspectVip reward');
  const move = (type: number, changeMoney: number): number => {
    guest.send('common', 'C2S_HANDLE_SAFEBOX', { type, changeMoney });
    return guest.last('common', 'S2C_HANDLE_SAFEBOX')!.code;
  };
  expect(move(1, 10_000)).toBe(0);
  table.until('common S2C_START_GAME');
  const purse = () => server.run(() => ({ ...guest.player.data('purse') }));
  const before = purse();
  expect([move(1, 1_000), move(2, 1_000)]).toEqual([2, 2]);
  guest.call('vizShop exchangeXlCoin', 30, 1);
  expect(purse()).toEqual(before);
  table.playOut();
  expect(move(2, 10_000)).toBe(0);
});
