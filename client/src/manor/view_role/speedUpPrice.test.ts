import { expect, test } from 'vitest';
import { speedUpPrice } from './speedUpPrice.ts';

const price = (used: number, firstFree: number, count: number, [flat, rising, percent] = [2, 5, 100]): number =>
  speedUpPrice(
    { accelerateInfo: [used, flat!, rising!, percent!], baseItem: [{ id: 10_003, cnt: 5 }], firstFree } as never,
    count,
  );

test('the price of a speed-up is constant at first, then rises to a limit; the first one may be free', () => {
  expect(Array.from({ length: 9 }, (_, used) => price(used, 0, 1))).toEqual([5, 5, 10, 15, 20, 25, 30, 30, 30]);
  expect([1, 2, 3].map((count) => price(0, 1, count))).toEqual([0, 5, 15]);
  expect(price(1, 0, 3)).toBe(5 + 10 + 15);
  expect(price(9, 0, 1, [2, 0, 100])).toBe(5 + 8 * 5);
});
