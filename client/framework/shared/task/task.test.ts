import { expect, test, vi } from 'vitest';
import { err, ok } from './result.ts';
import { CancellationError, Task, task } from './task.ts';

const later = <T>(value: T, milliseconds: number) =>
  task<T>((t) => void setTimeout(() => t.success(value), milliseconds));
const failing = (milliseconds: number) => task<never>((t) => void setTimeout(() => t.failure('E'), milliseconds));

test.each<[string, () => Task<any>, unknown]>([
  ['a value', () => Task.success(5), ok(5)],
  ['a starter that throws', () => task(() => Promise.reject(new Error('broken'))), err(new Error('broken'))],
  ['a promise that fails', () => Task.resolve(Promise.reject(new Error('lost'))), err(new Error('lost'))],
  ['a promise without a record', () => Task.resolve(Promise.resolve(undefined) as never), ok()],
  ['another task', () => Task.resolve(later(1, 20)), ok(1)],
  ['a follow-up', () => later(1, 20).then((r) => (r.ok ? err('too small') : r)), err('too small')],
  ['all', () => Task.all([later('a', 30), later('b', 10), Promise.resolve('c'), 4]), ok(['a', 'b', 'c', 4])],
  ['all, one failing', () => Task.all([later('a', 30), failing(10)]), err('E')],
  ['all of nothing', () => Task.all([]), ok([])],
  ['all settled', () => Task.allSettled([failing(10), 3]), ok([err('E'), ok(3)])],
  ['two of three', () => Task.some([failing(5), later('a', 30), later('b', 10)], 2), ok(['b', 'a'])],
  ['two of three, too few', () => Task.some([failing(5), later('a', 10), failing(20)], 2), err(['E', 'E'])],
  ['three of two', () => Task.some([1, 2], 3), err([])],
  ['any', () => Task.any([failing(5), later('b', 10)]), ok('b')],
  ['any of nothing', () => Task.any([]), err([])],
  ['a race', () => Task.race([later('a', 30), failing(10)]), err('E')],
  ['a race with a plain value', () => Task.race([later('a', 30), 'now', later('b', 5)]), ok('now')],
])('returns a result instead of throwing: %s', async (_, make, record) => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const made = make();
  await vi.advanceTimersByTimeAsync(100);
  expect(made.isSettled).toBe(true);
  expect(await made).toEqual(record);
});

test('cancels all related tasks in order, even if a cancel hook throws', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const calls: string[] = [];
  const related = task(() => {});
  const whole = task(() => {});
  whole.onCancel((reason) => {
    calls.push(`first ${whole.isFailure} ${String(reason)}`);
    throw new Error('a hook failed');
  });
  whole.related(related);
  whole.onCancel(() => calls.push(`last ${related.isCancelCalled}`));
  whole.offCancel(whole.onCancel(() => calls.push('removed')));
  expect([whole.cancel('closed'), whole.cancel('again')]).toEqual([true, false]);
  expect(calls).toEqual(['first true closed', 'last true']);
  expect(error).toHaveBeenCalledTimes(1);
  expect((await related).err).toEqual(new CancellationError('closed'));
  expect(whole.related(task(() => {})).isCancelCalled).toBe(true);
});

test('reports progress as a weighted average, and 100 at the end', () => {
  const [a, b, whole] = [task(() => {}), task(() => {}), task(() => {})];
  const seen: number[] = [];
  whole.onProgressChanged((progress) => seen.push(progress));
  whole.syncProgress([a, { task: b, rate: 3 }]);
  a.success();
  b.updateProgress(50);
  whole.failure('stopped');
  whole.updateProgress(7);
  expect(seen).toEqual([25, 62.5, 100]);
});
