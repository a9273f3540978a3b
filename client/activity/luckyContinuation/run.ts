// The movement of the light along the board.

/** Shortest time per cell, in seconds. */
const STEP = 0.04;

/** The number of cells between two prizes. The first run has more rounds. It is at least one. */
export function stepsOf(from: number, to: number, cells: number, isFirst: boolean): number {
  const isAhead = to > from;
  const laps = isFirst ? 4 : isAhead ? 1 : 2;
  return laps * cells + (isAhead ? to - from : cells - (from - to));
}

/** Seconds before a step. A single draw starts and ends slowly; ten draws have a constant speed. */
export function delayOf(step: number, steps: number, isOne: boolean): number {
  if (!isOne) return STEP;
  const x = (step + 1) / Math.ceil(steps / 2);
  return STEP * (2 * (x - 1) ** 2 + 1);
}
