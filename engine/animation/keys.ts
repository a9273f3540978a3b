import { curveOf, type Easing } from '../easing.ts';

/** A value at a time in seconds; the easing leads to the next key. */
export type Key = readonly [time: number, value: number, easing?: Easing];

/** Interpolates between two keys. Before the first and after the last key the value is constant. */
export function valueAt(keys: readonly Key[], time: number): number {
  const next = keys.findIndex(([at]) => at > time);
  if (next === 0) return keys[0]![1];
  if (next < 0) return keys.at(-1)![1];
  const [from, first, easing] = keys[next - 1]!;
  const [to, second] = keys[next]!;
  return first + (second - first) * curveOf(easing)((time - from) / (to - from));
}
