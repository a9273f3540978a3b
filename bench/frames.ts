export const nextFrame = (): Promise<number> => new Promise(requestAnimationFrame);

/** The mean of the faster half, as the others were slowed down by other programs. */
export function usual(times: readonly number[]): number {
  const fast = [...times].sort((a, b) => a - b).slice(0, times.length >> 1);
  return fast.reduce((sum, time) => sum + time, 0) / fast.length;
}
