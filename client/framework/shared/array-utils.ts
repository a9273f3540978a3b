export { isArray } from './utils/type-tests.ts';

export const arrayUtils = {
  /** Fills the gap with the last element: quick, but the order is lost. */
  fastRemoveAt(array: unknown[], index: number): void {
    const last = array.pop();
    if (index < array.length) array[index] = last;
  },

  remove<T>(array: T[], value: T): boolean {
    const at = array.indexOf(value);
    if (at >= 0) array.splice(at, 1);
    return at >= 0;
  },

  /** Copies the elements to the same places; what `target` has beyond them stays. */
  assign<T>(target: T[], source: readonly T[]): void {
    source.forEach((value, i) => (target[i] = value));
  },
};
