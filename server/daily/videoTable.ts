// Rewards for watching videos.

import type { Gift } from '#protocol/webApi.ts';

export const COUPONS = { videos: 5, coupons: 40 } as const;

/** How much a video fills the bar, in percent, from least to most. */
export const STEP = [9, 33] as const;
export const BAR_VIDEOS = 10;
/** The gifts of each round, with the bar's level at which they are granted. The rounds alternate. */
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

/** In the order of the wheel. A prize is a multiple of the player's beans or an amount. `odds`: in 1/1000. */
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
 * The most and the fewest beans that are multiplied. The maximum keeps a daily draw from outgrowing everything else; the
 * minimum gives players without beans something for their video.
 */
export const MOST_MULTIPLIED = 2_000_000;
export const LEAST_MULTIPLIED = 100_000;

/** The lucky number: beans for drawing one, and for the first, second and third prize. */
export const NUMBER_GIFT = 50_000;
export const NUMBER_PRIZES = [3_000_000, 1_000_000, 500_000] as const;
/** Three out of this many numbers win. */
export const NUMBERS = 30;
