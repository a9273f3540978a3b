import { expect, test } from 'vitest';
import type { WebPayload } from '#protocol/webApi.ts';
import { SteppedClock } from '../clock.ts';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { findRoom } from '../rooms.ts';
import { matchmakers } from '../tables/matchmakers.ts';
import { TestTable } from '../tables/testing.ts';

const DAY = 86_400_000;
const TOO_LATE = '复活时间已过，未扣除钻石';
const [BEANS, DIAMONDS, BLOOD_COINS] = [50, 5, 119];

const arrive = () => {
  const clock = new SteppedClock();
  const guest = new Guest(openServer({ clock }), 'anna');
  const owns = (item: number): number => guest.server.run(() => countOf(guest.player, item));
  const get = (id: number, num: number): void => guest.server.run(() => award(guest.player, [{ id, num }]));
  return { clock, guest, owns, get };
};

test("sells blood coins for beans at the room's price, and limits some packs per day", () => {
  const { clock, guest, owns, get } = arrive();
  get(BEANS, 1_000_000);
  const buy = (gameType: number, id: number) => guest.call('vizShop exchangeXlCoin', gameType, id);
  const [beans, coins] = [owns(BEANS), owns(BLOOD_COINS)];
  expect([buy(30, 3), buy(30, 3), buy(30, 3)]).toEqual([null, null, '今天的兑换次数已用完']);
  expect([beans - owns(BEANS), owns(BLOOD_COINS) - coins]).toEqual([100_000, 120_000]);
  expect([buy(35, 3), buy(10, 1), buy(30, 9), buy(30, 0)]).toEqual([
    '游戏豆不足',
    '礼包不存在',
    '礼包不存在',
    '礼包不存在',
  ]);
  clock.advance(DAY);
  expect(buy(30, 3)).toBeNull();
});

test('lets a bankrupt player buy coins with diamonds only while the others wait', () => {
  const table = new TestTable({ gameType: 30 });
  const { guest, server, clock } = table;
  const owned = () => server.run(() => [DIAMONDS, BLOOD_COINS].map((id) => countOf(guest.player, id)));
  const buy = (gameType: number, id: number) => guest.call('vizShop xlBankruptGift', gameType, id);
  const [diamonds] = owned();
  expect(buy(30, 1)).toBe(TOO_LATE);
  server.run(() => (guest.player.data('purse').bloodCoins = 1));
  table.until('xl S2C_BANKRUPTCY');
  expect([buy(35, 3), buy(30, 1)]).toEqual(['钻石不足', null]);
  expect(owned()).toEqual([diamonds! - 1, 130_000]);
  clock.advance(1000);
  expect(buy(30, 1)).toBe(TOO_LATE);
});

test('gives the full discount on a revival in every room', () => {
  const { info } = arrive().guest.call('vizShop xlBankruptGiftInit') as WebPayload<'vizShop xlBankruptGiftInit'>;
  const dear = Object.values(info)
    .flat()
    .filter(({ diamond, xlcoin, rate }) => diamond > (xlcoin / 100_000) * (parseFloat(rate) / 10));
  expect(Object.keys(info)).toHaveLength(6);
  expect(dear).toEqual([]);
});

test.each([
  [10, 2_000_000],
  [15, 60_000_000],
])('offers a pack of beans that is enough for room %d', (gameType, beans) => {
  const { guest } = arrive();
  expect(guest.call('preference bankrupt', gameType, 1)).toMatchObject({ reward: [{ num: beans }] });
});

test.each([10, 11, 12, 13, 14, 15])('lets a player into room %d after buying the missing beans', (gameType) => {
  const { guest } = arrive();
  const { server, player } = guest;
  const room = findRoom(gameType)!;
  server.run(() => {
    player.data('career').games = 1000;
    // The highest noble level gets the most beans.
    player.data('payments').yuan = 1_000_000;
    player.data('purse').beans = room.min - 1;
  });
  const { id } = guest.call('preference bankrupt', gameType, 1) as WebPayload<'preference bankrupt'>;
  server.run(() => server.catalogue.get(id)!.deliver(player));
  expect(server.run(() => matchmakers.get(server)!.refusalOf(player, room))).toBeNull();
});

test('moves a player who has bought too much for the room to the next one, not to the most expensive', () => {
  const { guest, get } = arrive();
  const { server, player } = guest;
  server.run(() => (player.data('career').games = 1000));
  get(BEANS, 12_000_000);
  expect(server.run(() => matchmakers.get(server)!.refusalOf(player, findRoom(10)!))).toMatchObject({ gameType: 12 });
});
