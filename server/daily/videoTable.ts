// What videos bring, by day.

import type { Gift } from '#protocol/webApi.ts';

export const COUPONS = { videos: 5, coupons: 40 } as const;

/** Each video fills the bar by so many percent. */
export const STEP = [9, 33] as const;
export const BAR_VIDEOS = 10;
/** The gifts of a round, each at its point of the bar. Rounds take turns. */
export const ROUNDS: readonly (readonly (Gift & { rate: number })[])[] = [
  [
    { tid: 50, num: 50_000, rate: 30 },
    { tid: 50, num: 100_000, rate: 60 },
    { tid: 50, num: 250_000, rate: 100 },
  ],
  [
    { tid: 50, num: 60_000, rate: 30 },
    { tid: 50, num: 120_000, rate: 60 },
    { tid: 50, num: 300_000, rate: 100 },
  ],
];

/** In the order of the ring. A prize has a multiplier of the player's beans, or a number; `odds` are tenths of a percent. */
export const LOTTERY: readonly (Gift & { rate: number; odds: number })[] = [
  { tid: 1, rate: 0.3, num: 0, odds: 60 },
  { tid: 53, rate: 0, num: 10, odds: 100 },
  { tid: 1, rate: 0.7, num: 0, odds: 50 },
  { tid: 1, rate: 0, num: 300_000, odds: 100 },
  { tid: 1, rate: 2, num: 0, odds: 30 },
  { tid: 51, rate: 0, num: 15, odds: 115 },
  { tid: 1, rate: 0, num: 500_000, odds: 150 },
  { tid: 1, rate: 3, num: 0, odds: 20 },
  { tid: 1, rate: 0, num: 1_500_000, odds: 150 },
  { tid: 1, rate: 5, num: 0, odds: 10 },
  { tid: 1, rate: 0, num: 2_000_000, odds: 100 },
  { tid: 1, rate: 10, num: 0, odds: 5 },
  { tid: 52, rate: 0, num: 5, odds: 50 },
  { tid: 1, rate: 0, num: 3_000_000, odds: 60 },
];
export const LOTTERY_VIDEOS = 1;
/**
 * Of the beans at hand a multiplier counts no more than this, or one draw a day would outgrow everything else; and no less
 * than that: who has nothing left has watched the video, too.
 */
export const MOST_MULTIPLIED = 2_000_000;
export const LEAST_MULTIPLIED = 100_000;

/** The lucky number of the day: beans for drawing one, and for the first, second and third prize. */
export const NUMBER_GIFT = 50_000;
export const NUMBER_PRIZES = [3_000_000, 1_000_000, 500_000] as const;
/** Out of so many numbers three win. */
export const NUMBERS = 30;
