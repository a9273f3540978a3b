import { expect, test } from 'vitest';
import { countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';

test('shuffles three times a day for free, then for diamonds, and charges each hand once', () => {
  const server = openServer();
  const guest = new Guest(server, 'anna');
  const owned = (): number => server.run(() => countOf(guest.player, 5));
  const before = owned();
  const spent = Array.from({ length: 5 }, () => {
    server.run(() => guest.player.data('career').games++);
    expect([guest.call('shuffle shuffle'), guest.call('shuffle shuffle')]).toEqual([null, null]);
    return before - owned();
  });
  expect(spent).toEqual([0, 0, 0, 5, 10]);
});
