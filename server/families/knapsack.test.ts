import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { running } from '../effects.ts';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { seeded } from '../random.ts';
import { TestTable } from '../tables/testing.ts';
import { soften } from '../tables/titleCards.ts';

function playerWith(...items: [id: number, num: number][]) {
  const clock = new SteppedClock();
  const server = openServer({ clock, random: seeded(1) });
  const guest = new Guest(server, 'anna');
  const goods = items.map(([id, num]) => ({ id, num }));
  server.run(() => award(guest.player, goods));
  const use = (id: number, count = 1, subId = 0) => {
    guest.send('knapsack', 'C2S_USE_KNAPSACK', { id, subId, count });
    return guest.last('knapsack', 'S2C_USE_KNAPSACK')!;
  };
  const has = (id: number): number => server.run(() => countOf(guest.player, id));
  return { clock, server, guest, use, has };
}

test('opens as many boxes as there are, with the chosen or drawn contents', () => {
  const { use, has } = playerWith([71, 2], [70, 3], [74, 25]);
  expect(use(71, 2, 61)).toMatchObject({ errCode: 0, cInfo: [{ id: 61, count: 6 }] });
  expect(use(71, 1, 61).errCode).toBe(2);
  expect(use(70, 3).errCode).toBe(0);
  expect(use(74, 1).errCode).toBe(2);
  expect(has(74)).toBe(25);
  expect(use(74, 20)).toMatchObject({ cInfo: [{ id: 70, count: 2 }] });
  expect(use(74, 1).errCode).toBe(2);
  expect([61, 70, 71, 74].map(has)).toEqual([6, 2, 0, 5]);
});

test.each([
  ['more than there are', 60, 3],
  ['no items', 60, 0],
  ['a negative number', 60, -1],
  ['an item without a price', 51, 1],
])('refuses to sell %s', (_, id, count) => {
  const { guest, has } = playerWith([60, 2]);
  const before = has(50);
  guest.send('knapsack', 'C2S_SELL_KNAPSACK', { id, count });
  expect([guest.last('knapsack', 'S2C_SELL_KNAPSACK')!.errCode, has(60), has(50)]).toEqual([1, 2, before]);
});

test.each([
  [93, 78],
  [78, 93],
])('adds up the time of cards %i and %i, and shows the longer one', (...cards) => {
  const { server, guest } = playerWith(...cards.map((id): [number, number] => [id, 1]));
  const [works] = server.run(() => running(guest.player));
  expect(works).toEqual({ item: 78, end: server.clock.now() + 8 * 24 * 3600_000 });
});

test('allows one title card of a kind at a time, and protects the title until it expires', () => {
  const { clock, server, guest, use, has } = playerWith([79, 1], [80, 1], [83, 1], [84, 1]);
  const title = { level: 10, imprint: 0, score: 50 };
  const after = () => server.run(() => soften(guest.player, title));
  expect(after().lost).toBe(18);
  expect([use(83).errCode, after().lost]).toEqual([0, 9]);
  expect([use(79).errCode, after().lost, after().cards]).toEqual([0, 0, [{ type: 13, percentage: 0, time: 3600 }]]);
  expect([use(80).errCode, has(80)]).toEqual([1, 1]);
  clock.advance(3600_000);
  expect(after().lost).toBe(18);
  guest.enter();
  // While a card for no loss is active, one for half the loss can't be started.
  expect([use(80).errCode, use(84).errCode, has(84)]).toEqual([0, 1, 1]);
});

test.each([
  ['one piece per hand', { 51: 1 }, 0, 1, 0],
  ['nothing while a time card is active', { 51: 3 }, 1, 1, 3],
  ['nothing if there is none', {}, 0, 0, 0],
])('the card counter uses up %s', (_, bag, cards, isShow, left) => {
  const table = new TestTable({ seed: 3 });
  table.server.run(() => {
    Object.assign(table.guest.player.data('bag'), { 51: 0 }, bag);
    award(table.guest.player, [{ id: 78, num: cards }]);
  });
  const { data } = table.until('common S2C_REMEMBERCARD_INFO') as { data: { isShow: number; count: number } };
  expect([data.isShow, data.count]).toEqual([isShow, left]);
});
