import { expect, test } from 'vitest';
import { delayOf, stepsOf } from './run.ts';

test.each([
  ['a first run forwards', 2, 5, true, 4 * 14 + 3],
  ['a first run to the same cell', 5, 5, true, 5 * 14],
  ['a later run forwards', 2, 5, false, 14 + 3],
  ['a later run backwards', 5, 2, false, 2 * 14 + 11],
])('the light runs the right number of cells: %s', (_, from, to, isFirst, steps) =>
  expect(stepsOf(from, to, 14, isFirst)).toBe(steps),
);

test('a single draw starts and ends slowly', () => {
  const delays = [0, 29, 59].map((step) => Number(delayOf(step, 60, true).toFixed(2)));
  expect(delays).toEqual([0.11, 0.04, 0.12]);
  expect(delayOf(0, 60, false)).toBe(0.04);
});
