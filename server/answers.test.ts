import { expect, test } from 'vitest';
import { SteppedClock } from './clock.ts';
import { Guest } from './guest.ts';
import { allCommands, requestOf } from './messages.ts';
import { openServer } from './open.ts';

/** Requests that only make sense at a card table; without a seat they get no reply. */
const AT_THE_TABLE =
  'C2S_CHAT C2S_JDZ C2S_JDZ_SCORE C2S_CARDS_OUT C2S_SOMEONE_AUTO C2S_MULTIPLE C2S_VOTE_CLOSE_ROOM'.split(' ');

test('answers every request, even an unknown one', () => {
  const names = new Set([...allCommands.values()].map(({ family, name }) => `${family} ${name}`));
  const server = openServer({ clock: new SteppedClock() });
  const silent = [...allCommands].filter(([cmd, { family, name, type }]) => {
    if (!name.startsWith('C2S') || !names.has(`${family} ${name.replace('C2S', 'S2C')}`)) return false;
    const guest = new Guest(server);
    guest.forget();
    guest.throwFrame(requestOf(cmd, type.encode({}).finish(), 0));
    return guest.heard.length === 0;
  });
  expect(silent.map(([, { name }]) => name).filter((name) => !AT_THE_TABLE.includes(name))).toEqual([]);
});
