import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { LEVELS } from './tables.ts';

test('titles of the card game and of the farm raise the income from then on, each at its own rate', () => {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server, 'farmer');
  const { player } = guest;
  guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '桃花源' });
  const base = LEVELS[0]!.minprofit;
  const bonuses = () => {
    guest.send('manage_hall_cmd', 'C2S_MANOR_HARVEST_INFO', {});
    const { additionInfo, newVal } = guest.last('manage_hall_cmd', 'S2C_MANOR_HARVEST_INFO')!;
    return [...additionInfo.map(({ addVal }) => addVal / base), Number(newVal)];
  };
  expect(bonuses()).toEqual([0, 0, 0, 0, 0, 0]);
  server.run(() => {
    player.data('title').level = 39;
    player.data('career').grade = 3;
    player.data('titles').level = 2;
  });
  expect(bonuses()).toEqual([1, 0.2, 0, 0, 0.4, 0]);
  clock.advance(60_000);
  expect(bonuses()).toEqual([1, 0.2, 0, 0, 0.4, base * 2.6]);

  // The trial card adds 200 %, but only for the time it is active.
  clock.advance(60_000);
  guest.call('inspectVip reward');
  expect(bonuses().at(-1)).toBe(520);
  clock.advance(60_000);
  expect(bonuses().at(-1)).toBe(980);
});
