// Rewards at the end of a season: for the highest title reached in it, and for the grade in ranked games.

import { GoodKind } from '#protocol/numbers.ts';
import type { Good } from '../goods.ts';
import { BEANS, COUNTER, LOOK, STREAK_CARD, SUPER_DOUBLE } from '../items.ts';
import { TOP } from '../tables/titles.ts';

const HEART_GUARD = 98;

/** From these titles on: beans per level of the title, and cards. Each band brings two more of each card. */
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

/** The rewards of all titles in ascending order, for the leaderboard's explanation. */
export const titleRewardList = (): { titlelevel: number; reward: number[][] }[] =>
  Array.from({ length: TOP }, (_, index) => ({
    titlelevel: index + 1,
    reward: titleRewards(index + 1).map(({ id, num, type }) => [id, num, type!]),
  }));

/** Beans and coupons for the grades of ranked games, lowest first. */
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

/** Lowest grade first. */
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
