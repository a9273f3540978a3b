import { expect, test } from 'vitest';
import { readRows } from './files.ts';
import { makings, priceGoods, worth } from './item.ts';
import { nobleReward } from './noble.ts';
import { MARK_UP } from './station.ts';

/** Tasks from this number on are done on the host's pages, which not every host has. */
const CLUB = 10_000;
const PAPER_MONEY = 10_000;
/** Excluded, since it costs almost nothing everywhere. */
const WHEAT = 11_001;

const goods = makings(readRows('cfg_plant'), readRows('cfg_animalBreeding'), readRows('cfg_ManorFactory'));

test.each([
  ['小麦', 1, 1, 24],
  ['草莓', 60, 12, 2],
  ['鸡饲料', 10, 3, 8],
  ['外套', 173, 42, 1],
])('calculates the price of %s from its production cost: %i', (name, sell, goldValue, resortNum) => {
  const items = readRows('cfg_item').map((row) => ({ ...row, sell: 0, goldValue: 0, resortNum: 0 }));
  priceGoods(items, goods);
  expect(items.find((row) => row.name === name)).toMatchObject({ sell, goldValue, resortNum });
});

test('charges at least as much for goods in the shop as players can sell them for', () => {
  const prices = new Map(readRows('cfg_item').map(({ itemId, sell }) => [itemId, sell]));
  const gifts = readRows('cfg_shop').filter(
    ({ commodity: [[item, count] = [0, 0]], price: [[money, cost] = [0, 0]] }) => {
      const bid = Math.max(prices.get(item)!, goods.has(item) ? MARK_UP * worth(item, goods, 1) : 0);
      return item !== WHEAT && money === PAPER_MONEY && cost < Math.floor(bid * count);
    },
  );
  expect(gifts).toEqual([]);
});

test('starts with an order for wheat', () => {
  expect(readRows('cfg_StationOrderConf')[0]).toMatchObject({
    OrderItem: [[11_001, 7]],
    OrderReward: [
      [10_000, 10],
      [10_001, 2],
      [10_006, 1],
      [50, 2000],
    ],
  });
});

test('interpolates noble rewards from the first to the last level', () => {
  expect(nobleReward(1)).toEqual([
    [50, 5_000_000],
    [10000, 50],
  ]);
  expect(nobleReward(15)).toEqual([
    [50, 550_000_000],
    [10000, 6000],
    [51, 80],
    [53, 60],
    [52, 80],
  ]);
});

test.each([
  ['day', 3, 5, 'activity'],
  ['week', 4, 6, 'activityW'],
] as const)('offers enough tasks on every host to open the last chest of the %s', (_, kind, chest, points) => {
  const rows = readRows('cfg_task').filter(({ taskType, targetType }) => taskType === kind && targetType < CLUB);
  const last = readRows('cfg_ActvityTaskConf').findLast(({ taskType }) => taskType === chest)!;
  expect(rows.reduce((sum, row) => sum + row[points], 0)).toBeGreaterThan(1.2 * last.checkVal);
});

test('matches the committed tables', () => {
  const items = readRows('cfg_item');
  const priced = structuredClone(items);
  priceGoods(priced, goods);
  expect(priced).toEqual(items);
  for (const row of readRows('cfg_Noble')) expect(row.nobleReward).toEqual(nobleReward(row.nobleLevel));
});
