import { expect, test } from 'vitest';
import { SteppedClock } from './clock.ts';
import { Guest } from './guest.ts';
import { openServer } from './open.ts';
import { give } from './purse.ts';

test('a drawn hero card belongs to the player', () => {
  const server = openServer({ clock: new SteppedClock(), random: () => 0.92 });
  const guest = new Guest(server);
  server.run(() => give(server.player(guest.uid), { diamonds: 20 }));
  guest.send('dayActivity', 'C2S_HYLL_OPEN_REWARD', { cnt: 1 });
  guest.send('common', 'C2S_HAVE_GENERAL_INFO', { uid: guest.uid });
  const cards = guest.last('common', 'S2C_HAVE_GENERAL_INFO')?.gInfo;
  expect(cards?.map(({ cid }) => cid)).toEqual([400100, 400200]);
});
