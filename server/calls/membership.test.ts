import { expect, test } from 'vitest';
import type { Mail } from '#protocol/webApi.ts';
import { SteppedClock } from '../clock.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { Privilege, privilegeOf } from '../privileges.ts';
import { findRoom } from '../rooms.ts';
import { raise } from '../tables/titleCards.ts';

const DAY = 86_400_000;
const [MONTH, SEASON] = [2002, 2003];

function arrive() {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server, 'anna');
  const { player } = guest;
  return {
    clock,
    server,
    guest,
    /** Returns the refusal, or an empty text. */
    buy(goods: number): string {
      const { msg, data } = guest.order('payorder', goods);
      return data ? guest.order('getorderStatus', data.sn).msg : msg;
    },
    holds: (kind: Privilege) => server.run(() => privilegeOf(player, kind)),
    /** Whether the player can wear these frames, clocks, bubbles and card faces. */
    wears(...skins: readonly [type: number, skinId: number][]) {
      return skins.map(([type, skinId]) => {
        guest.send('common', 'C2S_CHANGE_SKIN', { type, skinId });
        return guest.last('common', 'S2C_CHANGE_SKIN')!.errCode === 0;
      });
    },
  };
}

test('adds up the time of member cards, and lends their skins until they end', () => {
  const { clock, server, guest, buy, holds, wears } = arrive();
  const things = () => wears([1, 100], [2, 200], [3, 300], [1, 101], [2, 201], [3, 301], [7, 6000], [1, 125]);
  expect(things()).toEqual(Array.from({ length: 8 }, () => false));
  buy(MONTH);
  buy(SEASON);
  expect([Privilege.Gifts, Privilege.Donations, Privilege.Room, Privilege.Income].map(holds)).toEqual([
    15, 5, 600, 20_000,
  ]);
  expect(things()).toEqual(Array.from({ length: 8 }, () => true));
  expect(server.run(() => raise(guest.player, findRoom(10)!, 1))).toEqual([{ type: 18, percentage: 50 }]);
  server.run(() => (guest.player.data('title').level = 39));
  expect(server.run(() => raise(guest.player, findRoom(10)!, 1))[0]).toEqual({ type: 3, percentage: 100 });
  clock.advance(31 * DAY);
  guest.enter();
  expect(things()).toEqual([false, false, false, true, true, true, true, true]);
});

test('grants each daily reward of a member card, unclaimed ones by mail', () => {
  const { clock, guest, buy } = arrive();
  const WEEK = 2001;
  const beansOf = (rewards: Mail['reward']): number => rewards.find(({ id }) => id === 50)!.num / 500_000;
  const days = () =>
    (guest.call('VizWx.getMail') as Mail[])
      .filter(({ title }) => title === '会员奖励')
      .map(({ reward }) => beansOf(reward));
  const wait = (count: number): void => {
    clock.advance(count * DAY);
    guest.enter();
  };
  buy(WEEK);
  expect(guest.call('VizWx.vipReward', 0)).toBeTypeOf('object');
  wait(3);
  expect(days()).toEqual([2]);
  expect(guest.call('VizWx.vipReward', 0)).toBeTypeOf('object');
  wait(10);
  expect(days()).toEqual([3, 2]);
  // No reward for the days between two cards.
  wait(10);
  buy(WEEK);
  wait(1);
  expect(days()).toEqual([1, 3, 2]);
  // A claim right after midnight, before the server has settled the last day.
  clock.advance(DAY / 2 - 1000);
  clock.after(1000, () => guest.call('VizWx.vipReward', 0));
  guest.enter();
  clock.advance(2000);
  expect(days()).toEqual([1, 1, 3, 2]);
});

test('limits payments to 2,000 yuan a day, however many orders were made before', () => {
  const { clock, guest, buy } = arrive();
  const refusal = '每日充值上限为2000元，今日还可充值56元';
  const early = guest.order('payorder', 1108).data!.sn;
  expect([1108, 1108, 1108, 1108].map(buy)).toEqual(['', '', '', refusal]);
  expect(guest.order('getorderStatus', early)).toMatchObject({ status: 0, msg: refusal });
  expect([1104, 1101, 1101].map(buy)).toEqual(['', '', '今日充值已达2000元上限，请明天再来']);
  clock.advance(DAY);
  guest.enter();
  expect(guest.order('getorderStatus', early).status).toBe(2);
  expect(buy(1108)).toBe('');
});
