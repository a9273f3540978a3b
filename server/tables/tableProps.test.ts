import { expect, test } from 'vitest';
import { award, countOf, spend } from '../goods.ts';
import { findRoom } from '../rooms.ts';
import { TestTable } from './testing.ts';
import { raise } from './titleCards.ts';

const COUNTER = 51;
const DIAMONDS = 5;
const FIVE_COUNTERS = 510;

test.each([10, 30])('room %i: a card counter bought during a hand works in it', (gameType) => {
  const table = new TestTable({ gameType });
  const { guest, server, clock } = table;
  server.run(() => {
    spend(guest.player, [{ id: COUNTER, num: countOf(guest.player, COUNTER) }]);
    award(guest.player, [{ id: DIAMONDS, num: 100 }]);
  });
  table.until('common S2C_REMEMBERCARD_INFO');
  const counted = () => guest.last('common', 'S2C_REMEMBERCARD_INFO')?.otherCards.length;
  expect(counted()).toBeUndefined();
  guest.send('exchange', 'C2S_EXCHANGE_INFO', { id: FIVE_COUNTERS, count: 1 });
  const { hands } = table.table.hand!.state;
  expect(counted()).toBe(hands.flat().length - hands[table.table.seatOf(guest.uid)]!.length);
  clock.advance(1);
  expect(guest.last('common', 'S2C_PUSH_PROP_INFO')!.propInfo).toContainEqual(
    expect.objectContaining({ type: 5, count: 4 }),
  );
});

test('blood game: a card counter bought while players choose their doubling is used once and works', () => {
  const table = new TestTable({ gameType: 30 });
  const { guest, server } = table;
  const own = () => server.run(() => countOf(guest.player, COUNTER));
  server.run(() => spend(guest.player, [{ id: COUNTER, num: own() }]));
  table.until('nuvocom S2C_WHO_FIRST');
  server.run(() => award(guest.player, [{ id: COUNTER, num: 1 }]));
  expect(own()).toBe(0);
  table.until('common S2C_FIRST_OUTCARDS');
  table.until('common S2C_CARDS_OUT');
  expect(table.table.state.sitters[table.table.seatOf(guest.uid)]!.counts).toBe(true);
});

test('sends the totals after a repeated reply, as the client adds the bought props to them', () => {
  const { guest, clock } = new TestTable({ gameType: 10 });
  const buy = () => guest.send('exchange', 'C2S_EXCHANGE_INFO', { id: FIVE_COUNTERS, count: 1 }, 7);
  buy();
  clock.advance(1);
  guest.forget();
  buy();
  clock.advance(1);
  expect(guest.names).toEqual([
    'exchange S2C_EXCHANGE_INFO',
    'common S2C_PUSH_PROP_INFO',
    'common S2C_END_COMMON_INFO',
  ]);
});

test('a win without title score uses up no card that doubles it', () => {
  const { guest, server } = new TestTable();
  server.run(() => award(guest.player, [{ id: 77, num: 1 }]));
  const cardsAfter = (points: number): number =>
    server.run(() => {
      raise(guest.player, findRoom(10)!, points);
      return countOf(guest.player, 77);
    });
  expect([cardsAfter(0), cardsAfter(5)]).toEqual([1, 0]);
});
