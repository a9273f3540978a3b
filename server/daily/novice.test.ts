import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';

const DAY = 86_400_000;

test('unlocks tasks with each day of login, counts hands for them, and grants each gift once', () => {
  const clock = new SteppedClock();
  const guest = new Guest(openServer({ clock }), 'anna');
  const play = (hands: number): void =>
    guest.server.run(() => {
      for (let hand = 0; hand < hands; hand++)
        guest.server.happened.tell('played', guest.player, {
          gameType: 10,
          pattern: 1,
          wins: false,
          multiple: 3,
          change: -100,
        });
    });
  const claim = (day: number, id: number): number => {
    guest.send('dayActivity', 'C2S_FINSH_NP7D_TASK', { day, id });
    return guest.last('dayActivity', 'S2C_FINSH_NP7D_TASK')!.errCode;
  };
  const ask = () => {
    guest.send('dayActivity', 'C2S_NEW_PLAYER_7DAY_ACT', {});
    return guest.last('dayActivity', 'S2C_NEW_PLAYER_7DAY_ACT')!;
  };
  const before = guest.server.run(() => countOf(guest.player, 51));
  play(3);
  expect([claim(1, 101), claim(1, 101), claim(1, 102), claim(2, 201), claim(1, 201)]).toEqual([0, 3, 2, 1, -1]);
  expect(guest.server.run(() => countOf(guest.player, 51)) - before).toBe(2);
  expect(ask().actInfo!.dayMsg[1]!.tasks[0]!.Progress).toEqual([0, 5]);
  clock.advance(DAY);
  guest.enter();
  play(9);
  expect([ask().actInfo!.logDayIndex, ask().actInfo!.dayMsg[1]!.tasks[0]!.Progress]).toEqual([2, [5, 5]]);
  clock.advance(13 * DAY);
  guest.enter();
  expect([ask().errCode, claim(2, 201), guest.last('common', 'S2C_DEFER_INFO')!.newPlayerAct]).toEqual([-1, -1, 0]);
});
