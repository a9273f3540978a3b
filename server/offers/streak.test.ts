import { expect, test } from 'vitest';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';

test('allows a hundred draws a day, and then gives another reason than after the end of the event', () => {
  const guest = new Guest(openServer(), 'anna');
  guest.server.run(() => award(guest.player, [{ id: 5, num: 10_000 }]));
  const draw = (cnt: number): number => {
    guest.send('dayActivity', 'C2S_HYLL_OPEN_REWARD', { cnt });
    return guest.last('dayActivity', 'S2C_HYLL_OPEN_REWARD')!.errCode;
  };
  expect(Array.from({ length: 11 }, () => draw(10))).toEqual([...Array.from({ length: 10 }, () => 0), 3]);
  expect([draw(1), draw(7)]).toEqual([3, 2]);
});

test('refunds the price of a draw for an expression pack that the player already has', () => {
  const guest = new Guest(openServer({ random: () => 0.745 }), 'anna');
  guest.server.run(() => award(guest.player, [{ id: 5, num: 10_000 }]));
  const before = guest.server.run(() => countOf(guest.player, 5));
  guest.send('dayActivity', 'C2S_HYLL_OPEN_REWARD', { cnt: 10 });
  const won = guest.last('dayActivity', 'S2C_HYLL_OPEN_REWARD')!.list.map(({ rewards }) => rewards[0]!.id);
  expect(won).toEqual([400500, ...Array.from({ length: 9 }, () => 5)]);
  expect(guest.server.run(() => countOf(guest.player, 5))).toBe(before - 180 + 9 * 20);
});
