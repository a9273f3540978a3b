import path from 'node:path';
import { build } from 'vite';
import { expect, test, vi } from 'vitest';
import { engine } from '#engine';
import { XObject } from '../x-object.ts';
import * as source from './fixtures/farm.ts';
import { computed, echo, markRawClass, react, val, watch, watchs, when, whenX } from './react-index.ts';

/** Builds the same model as for production: compiled, bundled and minified. */
async function production(): Promise<typeof source> {
  const ssr = path.resolve(import.meta.dirname, 'fixtures/farm.ts');
  const built = await build({ logLevel: 'error', build: { ssr, write: false, minify: true } });
  const { output } = [built].flat()[0] as { output: { type: string; code: string }[] };
  const code = output.filter((file) => file.type === 'chunk').map((file) => file.code);
  expect(code).toHaveLength(1);
  return import(/* @vite-ignore */ `data:text/javascript,${encodeURIComponent(code[0]!)}`);
}

test.each([
  ['from its source', () => Promise.resolve(source)],
  ['from the production build', production],
])('reruns only the effects that read a changed property, %s', async (_, load) => {
  const { Farm, echo: effect } = await load();
  const farm = new Farm();
  const other = new Farm();
  const runs: string[] = [];
  const { goods } = farm;
  const reads: Record<string, () => unknown> = {
    level: () => farm.level,
    owner: () => farm.owner,
    title: () => farm.title,
    wheat: () => farm.goods.seeds.wheat,
    seeds: () => Object.keys(farm.goods.seeds),
    tags: () => farm.goods.tags.length,
    tag0: () => farm.goods.tags[0],
    price: () => farm.goods.prices.get('wheat'),
    prices: () => farm.goods.prices.size,
    seen: () => farm.goods.seen.has(7),
    tile: () => farm.tile.x,
    inner: () => farm.tile.inner.y,
    plain: () => farm.plain.count,
  };
  for (const [name, read] of Object.entries(reads)) {
    effect(() => {
      read();
      runs.push(name);
    });
  }
  const rerun = (change: () => unknown) => {
    runs.length = 0;
    change();
    return runs.join(' ');
  };
  expect(rerun(() => (farm.level = 2))).toBe('level title');
  expect(farm.title).toBe('丰收 2');
  expect(rerun(() => (farm.level = 2))).toBe('');
  expect(rerun(() => (other.level = 9))).toBe('');
  expect(rerun(() => (farm.owner = '小明'))).toBe('owner');
  expect(rerun(() => farm.goods.seeds.wheat++)).toBe('wheat');
  expect(rerun(() => Object.assign(farm.goods.seeds, { rye: 1 }))).toBe('seeds');
  expect(rerun(() => farm.goods.tags.push('b'))).toBe('tags');
  expect(rerun(() => (farm.goods.tags[0] = 'old'))).toBe('tag0');
  expect(rerun(() => farm.goods.prices.set('wheat', 6))).toBe('price');
  expect(rerun(() => farm.goods.prices.set('rye', 1))).toBe('prices');
  expect(rerun(() => farm.goods.seen.add(7))).toBe('seen');
  expect(rerun(() => farm.goods.seen.add(8))).toBe('');
  expect(rerun(() => (farm.tile.x = 2))).toBe('tile');
  expect(rerun(() => (farm.tile.inner.y = 2))).toBe('');
  expect(rerun(() => (farm.plain.count = 2))).toBe('');
  expect(rerun(() => (farm.plain = { count: 3 }))).toBe('plain');
  // Replacing a whole object reruns every effect that read something inside it, once.
  expect(
    rerun(() => (farm.goods = { ...goods }))
      .split(' ')
      .sort(),
  ).toEqual(['price', 'prices', 'seeds', 'seen', 'tag0', 'tags', 'wheat'].sort());
});

/** Runs the function inside `depth` nested effects. */
function atDepth(depth: number, run: () => void): void {
  if (depth === 0) run();
  else echo(() => atDepth(depth - 1, run)).stop();
}

test.each([0, 1, 31, 32, 40])('runs each effect once per write, %i effects deep', (depth) => {
  const numbers = react(Array.from({ length: 12 }, (_, i) => i));
  const readLast: Set<number>[] = [];
  const runs: number[] = [];
  for (let i = 0; i < 30; i++) {
    echo(() => {
      const read = new Set<number>();
      // The next index to read depends on the value just read.
      for (let at = i % 12; !read.has(at); at = numbers[at]! % 12) read.add(at);
      readLast[i] = read;
      runs.push(i);
    });
  }
  for (let step = 0; step < 200; step++) {
    const key = (step * 7) % 12;
    const value = (step * step + 5 * step) % 23;
    const expected = value === numbers[key] ? [] : [...readLast.keys()].filter((i) => readLast[i]!.has(key));
    runs.length = 0;
    atDepth(depth, () => (numbers[key] = value));
    expect(runs.sort((a, b) => a - b)).toEqual(expected);
  }
});

test('lets an effect write, throw and stop itself while it runs', () => {
  const error = (engine.onError = vi.fn());
  const count = val(0);
  const seen: number[] = [];
  echo(() => {
    seen.push(count.value);
    if (count.value % 5) count.value++;
  });
  const failing = echo(() => {
    if (count.value === 10) throw new Error('ten');
  });
  let stopped = 0;
  echo((action) => {
    stopped++;
    if (count.value > 0) action.stop();
    return count.value;
  });
  count.value = 1;
  expect(seen).toEqual([0, 1, 2, 3, 4, 5]);
  expect(stopped).toBe(2);
  count.value = 10;
  expect(error).toHaveBeenCalledTimes(1);
  expect(stopped).toBe(2);
  failing.stop();
  failing.trigger(); // its effect may have been reused from the pool by now
  expect(error).toHaveBeenCalledTimes(1);
});

test('recomputes a computed value at once, and reruns its readers only when the result differs', () => {
  const money = val(150);
  const rich = computed((before?: boolean) => (before ? money.value > 80 : money.value > 100));
  const seen: boolean[] = [];
  echo(() => seen.push(rich.value));
  for (money.value = 120; money.value > 60; money.value -= 10);
  expect(seen).toEqual([true, false]);
  rich.stop();
  money.value = 1000;
  expect(rich.value).toBe(false);
});

test('passes the new and the old value to a watch, which depends only on its source', () => {
  const [price, other] = [val(1), val('a')];
  const calls: unknown[] = [];
  watch(price, (now, before) => calls.push([now, before, other.value]), { immed: false });
  watchs([() => price.value * 2, other], ([double, letter], [doubleBefore]) => {
    calls.push([double, doubleBefore, letter]);
  });
  price.value = 3;
  other.value = 'b';
  expect(calls).toEqual([
    [2, 2, 'a'],
    [3, 1, 'a'],
    [6, 2, 'a'],
    [6, 6, 'b'],
  ]);
});

test('stops waiting for a condition when it holds, times out or is cancelled', async () => {
  vi.useFakeTimers();
  const open = val(false);
  const late = when(() => open.value, 100).catch((error: Error) => error.message);
  const cancelled = whenX(() => open.value, 1000);
  const met = whenX(() => open.value);
  await vi.advanceTimersByTimeAsync(100);
  expect(await late).toBe('timeout');
  cancelled.cancel();
  open.value = true;
  expect(await met).toMatchObject({ ok: true });
  expect(cancelled.isFailure).toBe(true);
  await when(() => open.value, 100);
  expect(vi.getTimerCount()).toBe(0);
});

test('gives a copy made with Object.assign its own values', () => {
  const farm = new source.Farm();
  farm.name = '旧';
  const other = Object.assign(new source.Farm(), farm);
  other.name = '新';
  expect([farm.name, other.name, other.level]).toEqual(['旧', '新', 1]);
});

test('returns raw-marked objects unwrapped', () => {
  class Picture {
    size = 1;
  }
  markRawClass(Picture);
  const picture = new Picture();
  const state = react({ picture, list: [{ n: 1 }] });
  expect(state.picture).toBe(picture);
  const [first] = state.list;
  state.list.push(first!);
  expect(state.list[1]).toBe(first);
  expect(state.list.indexOf(first!)).toBe(0);
  expect(state.list.map(({ n }) => n)).toEqual([1, 1]);
});

test('lets an object with a retainer be used and destroyed inside reactive data', () => {
  const data = react({ shop: new XObject(), sold: 0 });
  const seen: number[] = [];
  data.shop.echo(() => seen.push(data.sold));
  data.shop.destroy();
  data.sold = 1;
  expect(seen).toEqual([0]);
});
