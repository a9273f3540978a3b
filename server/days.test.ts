import { expect, test } from 'vitest';
import type { WebPayload } from '#protocol/webApi.ts';
import { dayOf, SteppedClock } from './clock.ts';
import { award, spend } from './goods.ts';
import { Guest } from './guest.ts';
import { openServer } from './open.ts';

const MINUTE = 60_000;

test('tells players who are online at midnight once what changes with the new day', () => {
  const clock = new SteppedClock(Date.UTC(2026, 2, 31, 15, 40));
  const server = openServer({ clock });
  const guest = new Guest(server);
  server.run(() => {
    guest.player.data('speedUps').videos = 3;
    guest.player.data('speedUps').day = dayOf(clock.now());
  });
  const listen = (minutes: number) => {
    guest.forget();
    for (let minute = 0; minute < minutes; minute++) {
      clock.advance(MINUTE);
      guest.send('qecom', 'C2S_SysHeartBeat', {});
    }
    return guest.last('common', 'S2C_DEFER_INFO')?.titleSeasonIndex;
  };
  expect(listen(19)).toBeUndefined();
  expect(listen(2)).toBe(2);
  expect(guest.last('manage_hall_cmd', 'S2C_FREEASPINFO')).toMatchObject({ useCount: 0 });
  expect(guest.last('manage_task_cmd', 'S2C_PUSH_UPDATE_TASK')!.tasks.length).toBeGreaterThan(5);
  expect(listen(60)).toBeUndefined();
});

test("gives beans to players who already have the new year's frame", () => {
  const server = openServer({ clock: new SteppedClock(Date.UTC(2027, 0, 2)) });
  const guest = new Guest(server);
  const offered = () => (guest.call('springWelfare init') as WebPayload<'springWelfare init'>).reward;
  expect(offered()).toEqual([{ type: 1, tid: 114 }]);
  server.run(() => {
    award(guest.player, [
      { id: 5, num: 60 },
      { id: 114, num: 1, type: 1 },
    ]);
    spend(guest.player, [{ id: 5, num: 60 }]);
  });
  expect(offered()).toEqual([{ type: 4, tid: 50 }]);
  expect(guest.call('springWelfare reward')).toEqual([{ type: 4, tid: 50, num: 2_000_000 }]);
  expect(guest.call('springWelfare reward')).toBeTypeOf('string');
});

test('counts a player who stays past midnight on both days', () => {
  const clock = new SteppedClock(Date.UTC(2026, 11, 31, 15, 55));
  const guest = new Guest(openServer({ clock }));
  const days = () => {
    const { task } = guest.call('springWelfare init') as WebPayload<'springWelfare init'>;
    return task[0]!.finish;
  };
  expect(days()).toBe(1);
  for (let minute = 0; minute < 10; minute++) {
    clock.advance(MINUTE);
    guest.send('qecom', 'C2S_SysHeartBeat', {});
  }
  expect(days()).toBe(2);
});
