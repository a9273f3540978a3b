export const nextFrame = (): Promise<number> => new Promise(requestAnimationFrame);

/** Mean of the faster half: the rest met somebody else's work. */
export function usual(times: readonly number[]): number {
  const fast = [...times].sort((a, b) => a - b).slice(0, times.length >> 1);
  return fast.reduce((sum, time) => sum + time, 0) / fast.length;
}
