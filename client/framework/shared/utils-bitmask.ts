/** Operations on the bits of a 32-bit number. */
export const bitmaskUtils = {
  add: (mask: number, bits: number): number => mask | bits,
  remove: (mask: number, bits: number): number => mask & ~bits,
  set: (mask: number, bits: number, on: boolean): number => (on ? mask | bits : mask & ~bits),
  /** True if all of the bits are set. */
  has: (mask: number, bits: number): boolean => (mask & bits) === bits,
  any: (mask: number, bits: number): boolean => (mask & bits) !== 0,
};
