// How the light runs along the board to a prize.

/** Seconds for one cell, at the fastest. */
const STEP = 0.04;

/** How many cells it passes from one place to another: more rounds at first, and at least one. */
export function stepsOf(from: number, to: number, cells: number, isFirst: boolean): number {
  const isAhead = to > from;
  const laps = isFirst ? 4 : isAhead ? 1 : 2;
  return laps * cells + (isAhead ? to - from : cells - (from - to));
}

/** Seconds before a step. One draw starts and ends slowly, ten keep the pace. */
export function delayOf(step: number, steps: number, isOne: boolean): number {
  if (!isOne) return STEP;
  const x = (step + 1) / Math.ceil(steps / 2);
  return STEP * (2 * (x - 1) ** 2 + 1);
}
