import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { seeded } from '../random.ts';
import { makeOffer } from '../tables/offers.ts';

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
const BEANS = 50;

function open() {
  const clock = new SteppedClock();
  const server = openServer({ clock, random: seeded(3) });
  const guest = new Guest(server);
  const { player } = guest;
  return {
    clock,
    server,
    guest,
    beans: () => server.run(() => countOf(player, BEANS)),
    play: (wins: boolean, change = 5000) =>
      server.run(() => server.happened.tell('played', player, { gameType: 10, pattern: 1, wins, multiple: 6, change })),
  };
}

test('fills a jar with a win streak for ten minutes, and empties it once', () => {
  const { clock, server, guest, play, beans } = open();
  const jar = server.catalogue.get(4202)!;
  const home = () => guest.last('dayActivity', 'S2C_YJG_HOME_INFO')!.plist[1]!;
  const ask = (name: 'C2C_YJG_OPEN_CHALLENGE' | 'C2C_YJG_OPEN_REWARD', id: number) =>
    guest.send('dayActivity', name, { id });

  server.run(() => jar.deliver(guest.player));
  expect(server.run(() => jar.refusal!(guest.player))).toBeDefined();
  ask('C2C_YJG_OPEN_CHALLENGE', 1);
  expect(guest.last('dayActivity', 'S2C_YJG_OPEN_CHALLENGE')!.errCode).not.toBe(0);
  ask('C2C_YJG_OPEN_CHALLENGE', 2);
  expect(home()).toMatchObject({ isOpen: 1, leftTime: 600, nowVal: 0 });
  play(true);
  play(true);
  play(false);
  play(true);
  clock.advance(11 * MINUTE);
  guest.enter();
  guest.send('dayActivity', 'C2S_YJG_HOME_INFO', {});
  expect(home()).toMatchObject({ leftTime: 0, nowVal: 2, list: [{ id: BEANS, cnt: 58_500_000 }] });

  const before = beans();
  ask('C2C_YJG_OPEN_REWARD', 2);
  ask('C2C_YJG_OPEN_REWARD', 2);
  expect(guest.last('dayActivity', 'S2C_YJG_OPEN_REWARD')!.errCode).not.toBe(0);
  expect([beans() - before, home().isOpen]).toEqual([58_500_000, -1]);
});

test("continues the jar's challenge for the rest of its time when a card saves the streak", () => {
  const { clock, server, guest, play } = open();
  const secondsLeft = (): number => {
    guest.send('dayActivity', 'C2S_YJG_HOME_INFO', {});
    return guest.last('dayActivity', 'S2C_YJG_HOME_INFO')!.plist[0]!.leftTime;
  };
  const lose = (): void => {
    server.run(() => makeOffer(guest.player, { gameType: 10, change: -5000, missing: 0, streak: 1 }));
    play(false);
  };
  const save = (): void => guest.send('common', 'C2S_KEEP_WIN', {});
  server.run(() => server.catalogue.get(4201)!.deliver(guest.player));
  guest.send('dayActivity', 'C2C_YJG_OPEN_CHALLENGE', { id: 1 });
  play(true);
  clock.advance(MINUTE);
  lose();
  const cut = secondsLeft();
  save();
  expect([cut, secondsLeft()]).toEqual([0, 540]);
  // The streak ended with the first of two lost hands, and only the second one is refunded.
  lose();
  lose();
  save();
  expect(secondsLeft()).toBe(0);
});

test('opens the box for ten hands and the lucky box of each hand once', () => {
  const { guest, play } = open();
  const ask = () => {
    guest.forget();
    guest.send('common', 'C2S_EXTRA_ADD_REWARD', {});
    guest.send('common', 'C2S_SHOW_LUCKY_REWARD', { gameType: 10 });
    guest.send('common', 'C2S_GET_LUCKY_REWARD', { gameType: 10 });
    return [guest.last('common', 'S2C_EXTRA_ADD_REWARD')!.errCode, guest.last('common', 'S2C_GET_LUCKY_REWARD')!.code];
  };
  expect(ask()).toEqual([1, 0]);
  expect(ask()).toEqual([1, 1]);
  for (let hand = 0; hand < 10; hand++) play(false);
  expect(ask()).toEqual([0, 0]);
  expect(ask()).toEqual([1, 1]);
  // Unopened boxes don't stop the hands from counting for the next ones.
  for (let hand = 0; hand < 25; hand++) play(false);
  expect([ask()[0], ask()[0], ask()[0]]).toEqual([0, 0, 1]);
  expect(guest.last('common', 'S2C_EXTRA_ADD_REWARD')!.totalCount).toBe(10);
});

test('limits the boxes with beans per day, however fast somebody plays', () => {
  const { clock, guest, play, beans } = open();
  const gainOf = (boxes: number): number => {
    const before = beans();
    for (let hand = 0; hand < 10 * boxes; hand++) {
      play(false);
      guest.send('common', 'C2S_EXTRA_ADD_REWARD', {});
    }
    return beans() - before;
  };
  expect(gainOf(20)).toBeGreaterThan(0);
  expect(gainOf(20)).toBe(0);
  clock.advance(DAY);
  guest.enter();
  expect(gainOf(20)).toBeGreaterThan(0);
});

test('gives a player who returns after a week a reward for each day of login', () => {
  const { clock, server, guest } = open();
  const init = (at: Guest) => at.call('vizRecurrence init');
  expect(init(guest)).toBe('活动已结束');
  clock.advance(8 * DAY);
  const back = new Guest(server);
  expect(back.login.serverCfg.act.recurrence).toBe(1);
  expect(init(back)).toMatchObject({ status: 1, reward: { length: 7 } });
  expect(back.call('vizRecurrence reward')).toEqual([{ tid: BEANS, num: 50_000 }]);
  expect(back.call('vizRecurrence reward')).toBe('今日奖励已领取');
  back.leave();
  clock.advance(DAY);
  back.enter();
  expect(init(back)).toMatchObject({ status: 1 });
  clock.advance(15 * DAY);
  expect(init(new Guest(server))).toMatchObject({ status: 1 });
});

test('multiplies a win once: free for a video, then for diamonds if the win is worth them', () => {
  const { guest, play, beans } = open();
  const turn = (type: number) => {
    guest.send('common', 'C2S_DO_WIN_LOTTERY', { type });
    return guest.last('common', 'S2C_DO_WIN_LOTTERY')!;
  };
  expect(turn(1).errCode).toBe(1);
  play(true, 10_000);
  const before = beans();
  const { lotteryCoin, itemLotteryList } = turn(1);
  expect(lotteryCoin).toBe(itemLotteryList[0]!.base * 100);
  expect(beans()).toBe(before + lotteryCoin);
  expect(turn(0).errCode).toBe(1);
  play(true, 10_000);
  expect([turn(1).errCode, turn(0).errCode]).toEqual([2, 2]);
  play(true, 1_000_000);
  expect([turn(1).errCode, turn(0).errCode]).toEqual([2, 0]);
});

test('charges more for multiplying a large win than its beans cost in the shop', () => {
  const { server, guest, play } = open();
  server.run(() => (guest.player.data('purse').diamonds = 224));
  const turn = (won: number) => {
    play(true, won);
    guest.send('common', 'C2S_WIN_LOTTERY_INFO', {});
    guest.send('common', 'C2S_DO_WIN_LOTTERY', { type: 0 });
    const { costDiamond } = guest.last('common', 'S2C_WIN_LOTTERY_INFO')!;
    return [costDiamond, guest.last('common', 'S2C_DO_WIN_LOTTERY')!.errCode];
  };
  expect([90_000_000, 80_000_000, 8_000_000].map(turn)).toEqual([
    [225, 3],
    [200, 0],
    [20, 0],
  ]);
});
