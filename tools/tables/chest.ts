// Generates the chests that the points of daily and weekly tasks open.

import type { ItemPair } from '#client/framework/config/ConfigType.ts';
import type { ConfigRows } from '#client/src/generated/configTypes.ts';

const DAY = 5;
const WEEK = 6;
const STEP = 30;
const ICONS = [1001, 1002, 1003, 1004, 1004, 1004];
/** Card counters, super doubles and looks at the bottom cards. */
const cards = (count: number): ItemPair[] => [51, 52, 53].map((id) => [id, count]);

const REWARDS: readonly (readonly [type: number, rewards: readonly (readonly ItemPair[])[]])[] = [
  [
    DAY,
    [
      [[50, 200_000], [10000, 100], ...cards(2)],
      [[50, 500_000], [10000, 200], [2, 20], ...cards(2)],
      [[50, 1_000_000], [10000, 300], ...cards(3)],
      [[50, 2_000_000], [10000, 400], ...cards(3)],
      [[50, 3_000_000], [10000, 500], [14005, 1], ...cards(3)],
      [[50, 5_000_000], [10000, 600], [14005, 1], [104, 1], ...cards(5)],
    ],
  ],
  [
    WEEK,
    [
      [[50, 1_000_000], [10000, 500], ...cards(5)],
      [[50, 2_000_000], [10000, 600], ...cards(5)],
      [[50, 3_000_000], [10000, 700], ...cards(5)],
      [[50, 5_000_000], [10000, 800], ...cards(5)],
      [[50, 8_000_000], [10000, 900], [14005, 2], ...cards(5)],
      [[50, 10_000_000], [10000, 1000], [14005, 5], [104, 2], [75, 1], ...cards(10)],
    ],
  ],
];

export const chests = (): ConfigRows['cfg_ActvityTaskConf'][] =>
  REWARDS.flatMap(([taskType, rewards], kind) =>
    rewards.map((reward, i) => ({
      taskId: kind * rewards.length + i + 1,
      taskType,
      group: 1,
      checkVal: STEP * (i + 1),
      chestIcon: ICONS[i]!,
      reward,
    })),
  );
