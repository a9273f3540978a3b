// Generates the levels of the farm: required experience, and what each level unlocks.

import type { ConfigRows } from '#client/src/generated/configTypes.ts';

/** Levels with fixed values; the others are interpolated. */
const KNOWN: readonly (readonly [level: number, needExp: number, totalExp: number])[] = [
  [1, 2, 2],
  [2, 10, 12],
  [5, 44, 84],
  [10, 868, 1268],
  [20, 10175, 44262],
  [30, 72006, 398587],
  [46, 279702, 3687508],
];

/** Creates `count` values that grow by a constant factor from `before` and add up to `sum`. */
function between(before: number, count: number, sum: number): number[] {
  const row = (factor: number): number[] => Array.from({ length: count }, (_, i) => before * factor ** (i + 1));
  const total = (list: readonly number[]): number => list.reduce((a, b) => a + b, 0);
  let [low, high] = [0.5, 10];
  for (let i = 0; i < 60; i++) {
    const middle = (low + high) / 2;
    if (total(row(middle)) < sum) low = middle;
    else high = middle;
  }
  const rounded = row(low).map(Math.round);
  rounded[count - 1]! += sum - total(rounded);
  return rounded;
}

function needs(): number[] {
  const all: number[] = [];
  for (const [i, [level, need, total]] of KNOWN.entries()) {
    const [last = 0, lastNeed = 0, lastTotal = 0] = KNOWN[i - 1] ?? [];
    const count = level - last - 1;
    if (count > 0) all.push(...between(lastNeed, count, total - need - lastTotal));
    all.push(need);
  }
  return all;
}

export function levels(
  bands: readonly ConfigRows['cfg_formation'][],
  plants: readonly ConfigRows['cfg_plant'][],
  products: readonly ConfigRows['cfg_ManorFactory'][],
): ConfigRows['cfg_manorLevel'][] {
  let totalExp = 0;
  return needs().map((needExp, i) => {
    const level = i + 1;
    const opened = bands.filter((row) => row.type === 1 && row.needManorLv === level && row.cntRange[0] === 1);
    const goods = [
      ...plants.filter((row) => row.needLevel === level).flatMap((row) => row.harvest),
      ...products.filter((row) => row.needLevel === level).flatMap((row) => row.harvest.slice(0, 1)),
    ];
    return {
      level,
      needExp,
      totalExp: (totalExp += needExp),
      levelReward: [],
      unlockBuilding: opened.map((row) => row.buildingId),
      unlockitem: goods.map(([item]) => item),
      minprofit: Math.round((100 + (3400 * i) / 45) / 10) * 10,
      upTime: 6,
      friendLimit: level < 10 ? 20 : level < 30 ? 30 : level < 40 ? 40 : 50,
      giveTimes: 5,
      friendGift: [
        [14003, 1],
        [50, 10000],
      ],
      friendAcquire: [[50, 10000]],
      isRadio: level % 5 === 0 ? 1 : 0,
      accelerateCost: [[10003, 5]],
      costAddTime: 2,
      markUpTime: 5,
      markUp: 100,
    };
  });
}
