import { expect, test, vi } from 'vitest';
import { oneAtATime } from './oneAtATime.ts';

test('ignores further calls by the same owner until the first one has ended or failed', async () => {
  const ends: (() => void)[] = [];
  const calls = vi.fn();
  function pay(this: object): Promise<void> {
    calls(this);
    return new Promise((end) => ends.push(end));
  }
  const [first, second] = [{}, {}];
  const tap = oneAtATime(pay);
  for (const owner of [first, first, second]) void tap.call(owner);
  expect(calls.mock.calls).toEqual([[first], [second]]);
  ends[0]!();
  await Promise.resolve();
  await Promise.resolve();
  void tap.call(first);
  expect(calls).toHaveBeenCalledTimes(3);
  expect(oneAtATime(pay)).toBe(tap);
});
