import { expect, test } from 'vitest';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { rankOf, tellRank } from './index.ts';

test('lights the red point for a new noble level until its reward is claimed, even after a reconnect', () => {
  const server = openServer();
  const guest = new Guest(server, 'anna');
  const isLit = (): boolean => guest.last('manage_hall_cmd', 'S2C_REDDOT_INFO')!.tipsIds.includes(13);
  expect(isLit()).toBe(false);
  server.run(() => {
    guest.player.data('payments').yuan = 6;
    tellRank(guest.player, 0);
  });
  expect(isLit()).toBe(true);
  guest.enter();
  expect(isLit()).toBe(true);
  const { nobleLv } = server.run(() => rankOf(guest.player));
  for (let level = 1; level <= nobleLv; level++) guest.send('common', 'C2S_GET_NOBLE_LV_REWARD', { nobleLv: level });
  guest.enter();
  expect(isLit()).toBe(false);
});
