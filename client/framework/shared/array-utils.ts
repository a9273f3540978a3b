export { isArray } from './utils/type-tests.ts';

export const arrayUtils = {
  /** Moves the last element into the gap: fast, but changes the order. */
  fastRemoveAt(array: unknown[], index: number): void {
    const last = array.pop();
    if (index < array.length) array[index] = last;
  },

  remove<T>(array: T[], value: T): boolean {
    const at = array.indexOf(value);
    if (at >= 0) array.splice(at, 1);
    return at >= 0;
  },

  /** Copies the elements to the same indexes. Further elements of `target` stay. */
  assign<T>(target: T[], source: readonly T[]): void {
    source.forEach((value, i) => (target[i] = value));
  },

  /** Groups elements by key. Keeps the order of groups and elements. */
  group<T, K>(source: readonly T[], keyOf: (value: T) => K): Map<K, T[]> {
    const groups = new Map<K, T[]>();
    for (const value of source) {
      const group = groups.get(keyOf(value));
      if (group) group.push(value);
      else groups.set(keyOf(value), [value]);
    }
    return groups;
  },
};
