import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';

test.each([
  ['a minute before midnight', 15, 59],
  ['in the morning', 1, 0],
])('an investment activated %s pays seven times', (_, hour, minute) => {
  const clock = new SteppedClock(Date.UTC(2026, 5, 1, hour, minute));
  const guest = new Guest(openServer({ clock }));
  guest.call('invert sensitize', 0);
  clock.advance(2 * 60_000);
  let paid = 0;
  for (let day = 0; day < 10; day++) {
    for (let again = 0; again < 2; again++) if (typeof guest.call('invert reward', 0) !== 'string') paid++;
    clock.advance(24 * 3_600_000);
  }
  expect(paid).toBe(7);
});
