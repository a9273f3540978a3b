// The three money bags: their contents and when they can be opened.

export const COPPER_WAIT_SECONDS = 60 * 60;
/** In seconds. For this long an opened bag can be opened again for a video. */
export const VIDEO_WINDOW_SECONDS = 10 * 60;
/** Opening a bag this many times makes the next one ready. */
export const STEPS = 5;

export const COPPER_BEANS = 30_000;

type Odds = readonly (readonly [multiplier: number, weight: number])[];
interface Purse {
  beans: number;
  /** How many multipliers are drawn. */
  draws: number;
  odds: Odds;
}

const SILVER: Odds = [
  [1, 18], [2, 16], [3, 14], [4, 12], [5, 10], [6, 8], [7, 6], [8, 5], [9, 4], [10, 3], [12, 1], [15, 1], [20, 1], [30, 1],
]; // prettier-ignore
const GOLD: Odds = [[1, 20], [2, 17], [3, 14], [4, 12], [5, 10], [6, 8], [7, 6], [8, 5], [9, 4], [10, 3], [20, 1]]; // prettier-ignore

export const PURSES: Readonly<Record<2 | 3, Purse>> = {
  2: { beans: 50_000, draws: 1, odds: SILVER },
  3: { beans: 100_000, draws: 2, odds: GOLD },
};
