import { expect, test } from 'vitest';
import { Guest } from './guest.ts';
import { openServer } from './open.ts';
import { give } from './purse.ts';

test('the quick button follows the purse, and hears of it only when another room suits', () => {
  const server = openServer();
  const guest = new Guest(server, 'anna');
  const classic = () =>
    guest.last('common', 'S2C_QUICK_ALL_INFO')!.qAllInfo.find(({ gType }) => gType >= 10 && gType < 20);
  const before = guest.last('common', 'S2C_QUICK_ALL_INFO');
  server.run(() => give(guest.player, { beans: 1 }));
  expect(guest.last('common', 'S2C_QUICK_ALL_INFO')).toBe(before);
  const { baseScore } = classic()!;
  server.run(() => give(guest.player, { beans: 10_000_000 }));
  expect(classic()!.baseScore).toBeGreaterThan(baseScore);
});
