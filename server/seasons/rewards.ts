// What a season brings at its end: for the highest title that was reached in it, and for the ranked grade.
import { SEASON_DRESS } from '../../client/hall/dressUp/dressUpTable.ts';
import type { Good } from '../goods.ts';
import { TOP } from '../tables/titles.ts';

const BEANS = 50;
const COUNTER = 51;
const SUPER_DOUBLE = 52;
const LOOK = 53;
const ITEM = 4;
const CLOCK = 2;
const BUBBLE = 3;

/** From this title on, beans for each step of the ladder, and so many of each card. */
const BANDS = [
  { from: 1, beans: 1000, cards: [] },
  { from: 6, beans: 2000, cards: [COUNTER] },
  { from: 13, beans: 5000, cards: [COUNTER, LOOK] },
  { from: 21, beans: 10_000, cards: [COUNTER, LOOK, SUPER_DOUBLE] },
  { from: 29, beans: 20_000, cards: [COUNTER, LOOK, SUPER_DOUBLE] },
  { from: 38, beans: 50_000, cards: [COUNTER, LOOK, SUPER_DOUBLE] },
];
/** The titles from which the season's bubble and clock belong to the reward. */
const BUBBLE_FROM = 21;
const CLOCK_FROM = 29;

export function titleRewards(level: number, season: number): Good[] {
  const band = BANDS.findLastIndex(({ from }) => level >= from);
  const { beans, cards } = BANDS[band]!;
  const [, clock, bubble] = SEASON_DRESS[season - 1] ?? [];
  return [
    { id: BEANS, num: beans * level, type: ITEM },
    ...cards.map((id) => ({ id, num: band * 2, type: ITEM })),
    ...(bubble && level >= BUBBLE_FROM ? [{ id: bubble, num: 1, type: BUBBLE }] : []),
    ...(clock && level >= CLOCK_FROM ? [{ id: clock, num: 1, type: CLOCK }] : []),
  ];
}

/** The rewards of all titles, rising, as the leaderboard explains them. */
export const titleRewardList = (season: number): { titlelevel: number; reward: number[][] }[] =>
  Array.from({ length: TOP }, (_, index) => ({
    titlelevel: index + 1,
    reward: titleRewards(index + 1, season).map(({ id, num, type }) => [id, num, type!]),
  }));

/** Beans and coupons of the ranked grades, from bronze to the kings. */
const GRADES = [
  [5000, 5],
  [10_000, 10],
  [20_000, 20],
  [40_000, 40],
  [80_000, 80],
  [150_000, 150],
  [300_000, 300],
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
