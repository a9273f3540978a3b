import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { seeded } from '../random.ts';
import { PRIZES } from './prizes.ts';

test('the odds add up to a whole wheel', () => {
  expect([PRIZES.length, PRIZES.reduce((sum, { odds }) => sum + odds, 0)]).toEqual([8, 100]);
});

test('allows five turns a day, and each prize once, plain or doubled', () => {
  const clock = new SteppedClock();
  const server = openServer({ clock, random: seeded(4) });
  const guest = new Guest(server, 'anna');
  const draw = () => guest.call('vizLuckyTrun draw', 1) as { bouns: number; tid: number; rtp: number };
  const owned = () => server.run(() => [50, 2, 51].map((id) => countOf(guest.player, id)));
  const before = owned();
  const { bouns, rtp } = draw();
  // The prize is granted whether or not the player claims it.
  const gained = () => owned()[rtp - 1]! - before[rtp - 1]!;
  expect(gained()).toBe(bouns);
  expect(guest.call('vizLuckyTrun reward', 0, 1)).toEqual({ reward: { bouns: 2 * bouns } });
  expect(gained()).toBe(2 * bouns);
  expect(guest.call('vizLuckyTrun reward', 0, 0)).toBe('奖励已领取');
  for (let turn = 1; turn < 5; turn++) draw();
  expect(draw()).toBe('今日抽奖次数已用完');
  clock.advance(24 * 3600 * 1000);
  expect(guest.call('vizLuckyTrun init')).toMatchObject({ free: 5, multipleArr: { cond: 0 } });
});
