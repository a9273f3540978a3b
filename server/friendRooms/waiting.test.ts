import { expect, test } from 'vitest';
import { type Friend, nextStep } from './waiting.ts';

const OWNER = 1;

/** A friend who arrived in second 0. All times are in seconds. */
type Note = { ready?: number; here?: number; away?: number; slow?: boolean };

const friendOf = ({ ready, here = 0, away, slow = false }: Note, index: number): Friend => ({
  uid: OWNER + index,
  readyAt: ready === undefined ? null : ready * 1000,
  waitsSince: here * 1000,
  awaySince: away === undefined ? null : away * 1000,
  wasSlow: slow,
});

/** The next step and its second, if nothing else happens. */
function outcome(notes: Note[], isStarted: boolean, bots: number): [what: string, second: number] {
  const room = { isStarted, ownerUid: OWNER, hasFreeSeat: notes.length + bots < 3, hasBot: bots > 0 };
  for (let second = 0; second < 1000; second++) {
    const step = nextStep(notes.map(friendOf), room, second * 1000);
    if (step.what !== 'wait') return [step.what, second];
  }
  return ['nothing', 0];
}

const [FIRST_HAND, NEXT_HAND] = [false, true];

// The first friend is the owner.
test.each<[string, Note[], boolean, number, ReturnType<typeof outcome>]>([
  ['all are ready', [{ ready: 0 }, { ready: 0 }, { ready: 0 }], FIRST_HAND, 0, ['hand', 0]],
  ['nobody is ready', [{}, {}, {}], NEXT_HAND, 0, ['nothing', 0]],
  ['the owner is alone', [{ ready: 0 }], FIRST_HAND, 0, ['bot', 180]],
  ['a friend may take the last seat', [{ ready: 0 }, { ready: 26 }], FIRST_HAND, 0, ['bot', 46]],
  ['a bot has the last seat but one', [{ ready: 0 }], FIRST_HAND, 1, ['bot', 0]],
  ['a friend has left in the middle of the series', [{ ready: 2 }, { ready: 2 }], NEXT_HAND, 0, ['bot', 2]],
  ['a guest is not ready', [{ ready: 0 }, { ready: 5 }, {}], FIRST_HAND, 0, ['leave behind', 60]],
  ['a guest comes late', [{ ready: 0 }, { ready: 5 }, { here: 30 }], FIRST_HAND, 0, ['leave behind', 90]],
  ['guests come again and again', [{ ready: 0 }, { ready: 5 }, { here: 235 }], FIRST_HAND, 0, ['leave behind', 240]],
  ['a guest is away', [{ ready: 0 }, { ready: 5 }, { away: 10 }], FIRST_HAND, 0, ['leave behind', 30]],
  ['only one guest is ready', [{}, { ready: 5 }, {}], FIRST_HAND, 0, ['nothing', 0]],
  ['both guests are ready', [{}, { ready: 5 }, { ready: 9 }], FIRST_HAND, 0, ['leave behind', 69]],
  ['the owner shares the number', [{ ready: 0, away: 1 }, { ready: 5 }, { ready: 9 }], FIRST_HAND, 0, ['hand', 65]],
  ['the owner stays away', [{ away: 0 }, { ready: 5 }], FIRST_HAND, 1, ['leave behind', 300]],
  ['a friend is not ready for the next hand', [{}, { ready: 5 }, { ready: 9 }], NEXT_HAND, 0, ['hand', 65]],
  ['the same friend is slow again', [{ slow: true }, { ready: 5 }, { ready: 9 }], NEXT_HAND, 0, ['hand', 25]],
  ['a friend goes away between two hands', [{ away: 8 }, { ready: 5 }, { ready: 9 }], NEXT_HAND, 0, ['hand', 28]],
])('decides the next step between two hands: %s', (_, notes, isStarted, bots, expected) => {
  expect(outcome(notes, isStarted, bots)).toEqual(expected);
});
