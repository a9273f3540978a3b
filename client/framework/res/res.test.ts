import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { assets, JsonAsset, SceneAsset, SpriteFrame, Texture } from '#engine';
import { Task } from '../shared/task/task.ts';
import { ResErrorCode } from './res-error.ts';
import { createR } from './res-indexs.ts';
import { res } from './res-root.ts';

const bundle = (name: string, deps: string[]) => ({
  name,
  deps,
  pages: [{ width: 30, height: 30, files: [[1, 'face.webp']] }],
  frames: { 'one/face': { page: 0, rect: [0, 0, 30, 30] } },
  atlases: [],
  sounds: {},
  data: { file: 'data', json: ['a', 'b'], texts: [] },
  files: {},
});
const files: Record<string, object> = { a: bundle('a', ['b']), b: bundle('b', ['a']), data: {} };
const route = { bundle: 'a', path: '/a', type: JsonAsset };
const { host } = assets;

/** Number of data requests that will fail, and how long each request takes. */
let failures = 0;
let delay = 0;

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  [failures, delay] = [0, 0];
  assets.setUp({ a: { version: '1', file: 'a' }, b: { version: '1', file: 'b' } }, {});
  assets.host = {
    density: 1,
    async read(address) {
      if (delay > 0) await new Promise((done) => setTimeout(done, delay));
      if (address === 'data' && failures-- > 0) throw new Error('no data');
      const text = address === 'data' ? '{}\n[1]' : JSON.stringify(files[address]);
      return new TextEncoder().encode(text).buffer;
    },
    picture: async () => ({ source: null, width: 30, height: 30 }),
    warm: async () => {},
  };
});
afterEach(() => {
  assets.host = host;
  res.requestHistory = undefined;
});

/** Runs all timers and returns the result. */
async function settled<T>(task: Task<T>) {
  await vi.runAllTimersAsync();
  return task.promise;
}

test('loads bundles that depend on each other once, before the asset', async () => {
  res.requestHistory = [];
  const { value } = await settled(res.load(route));
  expect(value).toMatchObject({ json: {}, refCount: 1 });
  expect(res.requestHistory.map(({ requests }) => requests)).toEqual(['a', 'b', '/a']);
});

test.each([
  ['no retry', 9, { retry: 0 }, 0, 1],
  ['two retries', 9, { retry: 2 }, 1000, 3],
  ['an answer at last', 3, {}, 1500, 4],
  ['a hook that stops', 9, { onRetry: () => false }, 0, 1],
  ['a hook that throws', 1, { onRetry: () => Promise.reject(new Error('hook')) }, 500, 2],
])('retries failed loads after a pause: %s', async (_, fails, options, time, attempts) => {
  await settled(res.loadBundle({ bundleName: 'a' }));
  failures = fails;
  res.requestHistory = [];
  const start = Date.now();
  const { ok, err } = await settled(res.load(route, options));
  expect([Date.now() - start, res.requestHistory.length, ok]).toEqual([time, attempts, fails < attempts]);
  if (!ok) expect(err).toMatchObject({ code: ResErrorCode.PipelineError, cause: expect.any(Error) });
});

test.each([
  [{ bundle: 'a', path: 'nothing' }, ResErrorCode.PipelineError],
  [{ bundle: 'nowhere', path: 'a' }, ResErrorCode.DepBundleFailed],
])("doesn't retry an asset or bundle that doesn't exist: %o", async (missing, code) => {
  expect(await settled(res.load(missing))).toMatchObject({ ok: false, err: { code } });
});

test('keeps no reference to an asset that arrives after a timeout or a cancel', async () => {
  await settled(res.loadBundle({ bundleName: 'a' }));
  delay = 3000;
  const late = res.load(route, { timeout: 1000 });
  const cancelled = res.load({ ...route, path: 'b' });
  cancelled.cancel('closed');
  await vi.advanceTimersByTimeAsync(1000);
  expect(await late).toMatchObject({ err: { code: ResErrorCode.Timeout } });
  expect(await cancelled).toMatchObject({ err: { code: ResErrorCode.Cancelled, cause: { message: 'closed' } } });
  await vi.runAllTimersAsync();
  expect([res.get(route)!.refCount, res.get({ ...route, path: 'b' })!.refCount]).toEqual([0, 0]);
});

test('never counts references below 0, and frees an asset only when asked to', async () => {
  const { value: asset } = await settled(res.load(route));
  await settled(res.load(route));
  expect(asset!.refCount).toBe(2);
  res.release(route);
  expect([asset!.refCount, asset!.isValid]).toEqual([1, true]);
  res.release(asset!, true);
  res.release(asset!);
  expect(asset!.refCount).toBe(0);
  asset!.addRef();
  res.release(asset!, true, true);
  expect([asset!.isValid, res.get(route), res.release(route), res.release({ bundle: 'x', path: 'a' })]).toEqual([
    false,
    null,
    false,
    false,
  ]);
});

test('creates routes for any name, and learns their types from the loaded bundle', async () => {
  const R = createR();
  const face = R.a!.one!.face!;
  expect(R.a!.one!.face).toBe(face);
  expect({ ...face }).toEqual({
    bundle: 'a',
    bundleName: 'a',
    path: '/one/face',
    dir: '/one/face/',
    sceneName: 'face',
  });
  expect([R.a!.type, R.a!.dir, R.a!.path]).toEqual([undefined, '/', '']);
  expect(console.error).not.toHaveBeenCalled();
  expect(face.type).toBeUndefined();
  expect(console.error).toHaveBeenCalledOnce();
  expect(await settled(res.load(face))).toMatchObject({ value: { width: 30 } });
  expect([face.type, R.a!.a!.type, R.a!.b!.c!.type]).toEqual([SpriteFrame, JsonAsset, undefined]);
  expect(R.a!.one!.intoRes(Texture, '', 'x/', '/y')).toEqual({ bundle: 'a', path: '/one/x/y', type: Texture });
  expect(R.a!.scene!.intoRes(SceneAsset, 'Main')).toEqual({ bundle: 'a', path: '/scene/Main', sceneName: 'Main' });
  expect([R.a!.intoDir(), R.a!.one!.intoDir(JsonAsset), R.a!.one!.intoDir('x')]).toEqual([
    { bundle: 'a', dir: '/' },
    { bundle: 'a', dir: '/one/', type: JsonAsset },
    { bundle: 'a', dir: '/one/x' },
  ]);
});
