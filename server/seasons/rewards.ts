// What a season brings at its end: for the highest title that was reached in it, and for the ranked grade.

import { GoodKind } from '#protocol/numbers.ts';
import type { Good } from '../goods.ts';
import { BEANS, COUNTER, LOOK, STREAK_CARD, SUPER_DOUBLE } from '../items.ts';
import { TOP } from '../tables/titles.ts';

const HEART_GUARD = 98;

/** From this title on, beans for each step of the ladder, and so many of each card. */
const BANDS = [
  { from: 1, beans: 50_000, cards: [] },
  { from: 6, beans: 100_000, cards: [COUNTER, HEART_GUARD] },
  { from: 13, beans: 250_000, cards: [COUNTER, HEART_GUARD, LOOK] },
  { from: 21, beans: 500_000, cards: [COUNTER, HEART_GUARD, LOOK, SUPER_DOUBLE] },
  { from: 29, beans: 1_000_000, cards: [COUNTER, HEART_GUARD, LOOK, SUPER_DOUBLE, STREAK_CARD] },
  { from: 38, beans: 2_500_000, cards: [COUNTER, HEART_GUARD, LOOK, SUPER_DOUBLE, STREAK_CARD] },
];

export function titleRewards(level: number): Good[] {
  const band = BANDS.findLastIndex(({ from }) => level >= from);
  const { beans, cards } = BANDS[band]!;
  return [
    { id: BEANS, num: beans * level, type: GoodKind.Item },
    ...cards.map((id) => ({ id, num: band * 2, type: GoodKind.Item })),
  ];
}

/** The rewards of all titles, rising, as the leaderboard explains them. */
export const titleRewardList = (): { titlelevel: number; reward: number[][] }[] =>
  Array.from({ length: TOP }, (_, index) => ({
    titlelevel: index + 1,
    reward: titleRewards(index + 1).map(({ id, num, type }) => [id, num, type!]),
  }));

/** Beans and coupons of the ranked grades, from bronze to the kings. */
const GRADES = [
  [250_000, 5],
  [500_000, 10],
  [1_000_000, 20],
  [2_000_000, 40],
  [4_000_000, 80],
  [7_500_000, 150],
  [15_000_000, 300],
] as const;

export const gradeReward = (grade: number): readonly [beans: number, coupons: number] =>
  GRADES[Math.min(grade, GRADES.length) - 1] ?? GRADES[0];

/** By grade, the lowest first. */
export const gradeRewardList = (): Record<number, { rtp: number; bouns: number }[]> =>
  Object.fromEntries(
    GRADES.map(([beans, coupons], index) => [
      index + 1,
      [
        { rtp: 1, bouns: beans },
        { rtp: 2, bouns: coupons },
      ],
    ]),
  );
