/** Random numbers from 0 up to 1 that clients can't predict from earlier ones. */
export const unforeseen = (): number => crypto.getRandomValues(new Uint32Array(1))[0]! / 2 ** 32;

/** Pseudo-random numbers from 0 up to 1, the same for the same seed. */
export function seeded(seed: number): () => number {
  let state = seed >>> 0;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}
