import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { debounce } from './debounce.ts';
import { throttle } from './throttle.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test.each([
  ['throttle', (run: (at: number) => void) => throttle(run, 100), [0, 150]],
  [
    'throttle with its last call',
    (run: (at: number) => void) => throttle(run, 100, { ensureLastCall: true }),
    [0, 50, 150, 201],
  ],
  ['debounce', (run: (at: number) => void) => debounce(run, 100), [201]],
  ['debounce at the beginning', (run: (at: number) => void) => debounce(run, 100, { atBegin: true }), [0]],
])('runs only some calls of a burst with %s', (_, limit, passed) => {
  const calls: number[] = [];
  const limited = limit((at) => calls.push(at));
  let now = 0;
  for (const at of [0, 50, 100, 150, 201]) {
    vi.advanceTimersByTime(at - now);
    limited((now = at));
  }
  vi.advanceTimersByTime(1000);
  expect(calls).toEqual(passed);
});

test('limits a decorated method separately for each instance', () => {
  class Door {
    knocks = 0;
    @throttle(100)
    knock() {
      return ++this.knocks;
    }
  }
  const [first, second] = [new Door(), new Door()];
  expect([first.knock(), first.knock(), second.knock()]).toEqual([1, undefined, 1]);
});
