// Generates the lucky house: the price of a draw and the possible prizes.

import type { ConfigRows } from '#client/src/generated/configTypes.ts';

const CLOVER = 14_003;
const SEARCH_COUPON = 14_002;

export const luckyHouse = (): ConfigRows['cfg_luckyHouseBasic'][] => [
  { cost: [[CLOVER, 2]], refreshCD: 120, freeTimes: 0 },
];

/** Larger amounts are rarer. */
const WEIGHTS = [100, 80, 60, 30, 10];
const CROPS = [1, 5, 10, 15, 20];
const FEEDS = [1, 3, 6, 9, 12];
const MATERIALS = [1, 2, 3, 4, 5];

const range = (from: number, to: number): number[] => Array.from({ length: to - from + 1 }, (_, i) => from + i);

const PRIZES: readonly (readonly [items: readonly number[], counts: readonly number[]])[] = [
  [range(11_001, 11_006), CROPS],
  [range(13_001, 13_003), FEEDS],
  [range(13_004, 13_006), MATERIALS],
  [range(14_005, 14_010), MATERIALS],
  [[...range(15_100, 15_103), ...range(15_200, 15_202), ...range(15_300, 15_303), 15_305], MATERIALS],
  [[15_400, 15_401, ...range(15_500, 15_502)], MATERIALS],
  [[50], [20_000, 50_000, 100_000, 200_000, 500_000]],
  [[10_000], [20, 50, 100, 200, 500]],
  [[51], MATERIALS],
  [[10_003], [1, 2, 5, 10]],
  [[2], [2, 5, 10, 20]],
  [[SEARCH_COUPON], [1, 2, 3]],
];

export const luckyPrizes = (): ConfigRows['cfg_luckyHousePrize'][] =>
  PRIZES.flatMap(([items, counts]) =>
    items.flatMap((groupId) =>
      counts.map((count, at) => ({
        groupId,
        weight: groupId === SEARCH_COUPON ? WEIGHTS[0]! : WEIGHTS[at]!,
        prize: [[groupId, count]] as const,
      })),
    ),
  ).map((row, at) => ({ prizeId: at + 1, ...row }));
