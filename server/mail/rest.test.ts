import { expect, test } from 'vitest';
import type { Item, Mail } from '#protocol/webApi.ts';
import { dayOf, SteppedClock } from '../clock.ts';
import { award } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';

const DAY = 24 * 3600 * 1000;

interface Evening {
  guest: Guest;
  clock: SteppedClock;
}

const play = ({ guest }: Evening, hands: number, pattern: number): void =>
  guest.server.run(() => {
    const hand = { gameType: 10 * pattern, pattern, wins: true, multiple: 3, change: 100 };
    for (let i = 0; i < hands; i++) guest.server.happened.tell('played', guest.player, hand);
  });

const signDays = ({ guest, clock }: Evening, days: number): void => {
  for (let i = 0; i < days; i++) {
    guest.send('common', 'C2S_CHECK_IN', { operationType: 1 });
    clock.advance(DAY);
    guest.enter();
  }
};

/** Earns 34 points of the week, 6 of them from a task that is not claimed. */
const workForAWeek = ({ guest }: Evening): void => {
  guest.send('manage_task_cmd', 'C2S_TASK_HALL_NEW', {});
  guest.server.run(() =>
    Object.assign(guest.player.data('tasks'), { counts: { 5002: 7 }, claimed: [5005, 5006, 5009] }),
  );
};

/** Earns three daily rewards and claims one of them. */
const deliverOrders = ({ guest, clock }: Evening): void =>
  guest.server.run(
    () => void Object.assign(guest.player.data('station'), { day: dayOf(clock.now()), delivered: 5, taken: [1] }),
  );

const comeBack = ({ guest, clock }: Evening): void =>
  guest.server.run(() => void Object.assign(guest.player.data('returnGift'), { start: clock.now(), reached: 3 }));

const good = (id: number, num: number, type?: number): Item => ({ id, num, ...(type && { type }) });

/** The start, what the player does, how many days pass, and some of the goods that then arrive by mail. */
test.each<[what: string, from: number, act: (evening: Evening) => void, days: number, title: string, goods: Item[]]>([
  ['the boxes of the sign-in', Date.UTC(2026, 0, 20), (at) => signDays(at, 6), 8, '签到奖励', [good(50, 1_500_000)]],
  [
    "the card face of the month's event",
    Date.UTC(2026, 0, 20),
    (at) => play(at, 40, 4),
    14,
    '活动奖励',
    [good(6001, 1, 7)],
  ],
  [
    'beans in place of an owned card face',
    Date.UTC(2026, 0, 20),
    (at) => {
      at.guest.server.run(() => award(at.guest.player, [good(6001, 1, 7)]));
      play(at, 40, 4);
    },
    14,
    '活动奖励',
    [good(50, 2_500_000)],
  ],
  ['the frame of the new year', Date.UTC(2026, 0, 4), (at) => play(at, 20, 1), 4, '活动奖励', [good(114, 1, 1)]],
  [
    'the rewards for the tasks of a day',
    Date.UTC(2026, 0, 20),
    (at) => play(at, 5, 1),
    1,
    '任务奖励',
    [good(50, 300_000)],
  ],
  [
    'the rewards for the orders of a day',
    Date.UTC(2026, 0, 20),
    deliverOrders,
    1,
    '订单奖励',
    [good(14_011, 1), good(10_000, 200)],
  ],
  ["the farm's weekly rewards and chests", Date.UTC(2026, 0, 20), workForAWeek, 8, '任务奖励', [good(50, 1_700_000)]],
  [
    'the prize of a lucky number',
    Date.UTC(2026, 0, 20),
    ({ guest, clock }) =>
      guest.server.run(() => {
        const drawn = { day: dayOf(clock.now()), code: '123456', rank: 2, isClaimed: false };
        guest.player.data('luckyNumbers').drawn.push(drawn);
      }),
    2,
    '幸运号奖励',
    [good(50, 1_000_000)],
  ],
  ['the gift for returning players', Date.UTC(2026, 0, 20), comeBack, 15, '回归大礼', [good(50, 150_000)]],
  [
    'the gift for returning players, when the next one begins',
    Date.UTC(2026, 0, 20),
    comeBack,
    8,
    '回归大礼',
    [good(50, 150_000)],
  ],
  [
    'the beans of a jar, when the gift for returning players hides its button',
    Date.UTC(2026, 0, 20),
    ({ guest }) => guest.server.run(() => guest.server.catalogue.get(4201)!.deliver(guest.player)),
    8,
    '铜质赢豆罐',
    [good(50, 7_200_000)],
  ],
  ["new players' tasks", Date.UTC(2026, 0, 20), (at) => play(at, 3, 1), 20, '新手礼包', [good(51, 2)]],
])('mails %s once if unclaimed', (_, from, act, days, title, goods) => {
  const clock = new SteppedClock(from);
  const guest = new Guest(openServer({ clock }), 'anna');
  const letters = () => (guest.call('VizWx.getMail') as Mail[]).filter((letter) => letter.title === title);
  act({ guest, clock });
  expect(letters()).toEqual([]);
  clock.advance(days * DAY);
  for (let login = 0; login < 2; login++) {
    guest.enter();
    expect(letters()).toHaveLength(1);
    expect(letters()[0]!.reward).toEqual(expect.arrayContaining(goods));
  }
});
