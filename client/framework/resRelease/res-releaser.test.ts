import { afterEach, expect, test, vi } from 'vitest';
import { Asset, assets } from '#engine';
import { cache } from '#engine/assets/cache.ts';
import { disable, enable } from './res-releaser.ts';

afterEach(disable);

function add(name: string, refCount = 0): Asset {
  const asset = Object.assign(new Asset(), { uuid: name, name, refCount });
  cache.set(name, asset);
  return asset;
}

test('frees one asset per second, after three scans in a row found it unused', () => {
  vi.useFakeTimers();
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  const [used, first, second, late] = [add('used', 1), add('first'), add('second'), add('late')];
  enable();
  const alive = () => [used, first, second, late].filter(({ isValid }) => isValid).map(({ name }) => name);

  // Four assets are scanned at one per second: the scans start after 10, 24 and 38 s.
  vi.advanceTimersByTime(20_000);
  late.addRef();
  vi.advanceTimersByTime(15_000);
  late.decRef();
  vi.advanceTimersByTime(4_000);
  expect(alive()).toEqual(['used', 'first', 'second', 'late']);
  vi.advanceTimersByTime(2_000);
  expect(alive()).toEqual(['used', 'late']);
  expect(log.mock.calls.map(([, , name]) => name)).toEqual(['first', 'second']);
  vi.advanceTimersByTime(60_000);
  expect(alive()).toEqual(['used']);
  expect(assets.cache.size).toBe(1);
});
