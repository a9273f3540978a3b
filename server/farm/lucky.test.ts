import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { seeded } from '../random.ts';

const [CLOVER, GOLD, LUCKY_HOUSE] = [14_003, 10_003, 10_030];
const MINUTE = 60_000;

function open(clovers: number) {
  const clock = new SteppedClock();
  const server = openServer({ clock, random: seeded(5) });
  const guest = new Guest(server, 'anna');
  server.run(() => {
    guest.player.data('farm').exp = 2000;
    guest.player.data('land').buildings.push({ id: LUCKY_HOUSE, m: 80, n: 70 });
    award(guest.player, [{ id: CLOVER, num: clovers }]);
  });
  return {
    wait(minutes: number): void {
      clock.advance(minutes * MINUTE);
      guest.enter();
    },
    has: (id: number) => server.run(() => countOf(guest.player, id)),
    give: (id: number, num: number) => server.run(() => award(guest.player, [{ id, num }])),
    look() {
      guest.send('manage_activity_cmd', 'C2S_LUCKY_TURNTABLE', {});
      return guest.last('manage_activity_cmd', 'S2C_LUCKY_TURNTABLE')!;
    },
    draw(openCnt: number) {
      guest.send('manage_activity_cmd', 'C2S_OPEN_LUCKY_TURNTABLE', { openCnt });
      return guest.last('manage_activity_cmd', 'S2C_OPEN_LUCKY_TURNTABLE')!;
    },
    renew(free: boolean) {
      guest.send('manage_activity_cmd', 'C2S_REFRESH_PRIZE_POOL', { free });
      return guest.last('manage_activity_cmd', 'S2C_REFRESH_PRIZE_POOL')!;
    },
  };
}

test('sells and grants every prize of the wheel once, then brings new ones', () => {
  const { has, look, draw } = open(20);
  const { prizePool } = look();
  expect(new Set(prizePool.map(({ reward }) => reward[0]!.id)).size).toBe(12);
  const clovers = has(CLOVER);
  const before = new Map(prizePool.map(({ reward: [one] }) => [Number(one!.id), has(Number(one!.id))]));
  const won = [draw(1), draw(4), draw(7)].flatMap(({ openReward }) => openReward);
  expect(new Set(won.map(({ index }) => index)).size).toBe(12);
  for (const { reward } of prizePool)
    expect(has(Number(reward[0]!.id)) - before.get(Number(reward[0]!.id))!).toBe(Number(reward[0]!.cnt));
  expect(clovers - has(CLOVER)).toBe(24);
  expect(draw(1)).toMatchObject({ errCode: 3, openReward: [] });
  expect(look().rewardOobtained).toEqual([]);
});

test('refuses to draw without clovers, or an invalid number of times', () => {
  const { look, draw, has } = open(0);
  look();
  // The first visit gives enough clover for three draws.
  expect([has(CLOVER), draw(4).errCode, draw(0).errCode, draw(-2).errCode, draw(13).errCode]).toEqual([6, 1, 3, 3, 3]);
  expect(has(CLOVER)).toBe(6);
});

test('brings new prizes when the time is up, for three videos a day, or for gold bars', () => {
  const { wait, look, renew, give, has } = open(0);
  const first = look();
  expect([1, 2, 3, 4].map(() => renew(true).errCode)).toEqual([0, 0, 0, 1]);
  expect(renew(false).errCode).toBe(2);
  give(GOLD, 30);
  wait(61);
  expect([renew(false).errCode, has(GOLD)]).toEqual([0, 18]);
  const second = look();
  expect(second.prizePool).not.toEqual(first.prizePool);
  wait(119);
  expect(look().prizePool).toEqual(second.prizePool);
  wait(1);
  expect(look().prizePool).not.toEqual(second.prizePool);
});

test('refuses to draw while the warehouse has no room for the largest prize', () => {
  const { give, look, draw, has } = open(100);
  look();
  give(11_001, 84);
  const clovers = has(CLOVER);
  expect(Array.from({ length: 12 }, () => draw(1).errCode)).toEqual(Array(12).fill(2));
  expect(has(CLOVER)).toBe(clovers);
});
