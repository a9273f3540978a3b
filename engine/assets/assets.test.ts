import { afterEach, beforeEach, expect, test } from 'vitest';
import { watch } from '../errors.ts';
import { AheadOfNeed } from './ahead.ts';
import { Asset, AssetError, JsonAsset, SpriteAtlas, SpriteFrame, Texture, type Route } from './index.ts';
import { Assets, type LoadRequest } from './loader.ts';
import type { Manifest } from './manifest.ts';

class Code extends Asset {
  constructor(private readonly list: () => Route[]) {
    super();
  }
  override routes(): Route[] {
    return this.list();
  }
}

const icon: Route = { bundle: 'common', path: '/cards/ace' };
const dialog = new Code(() => [icon, { bundle: 'shop', path: 'row' }]);
const row = new Code(() => [icon, { bundle: 'shop', path: 'dialog' }]);
const broken = new Code(() => [icon, { bundle: 'common', path: '/cards/joker' }]);

const common: Manifest = {
  name: 'common',
  deps: [],
  pages: [
    {
      width: 100,
      height: 50,
      files: [
        [1, 'small.webp'],
        [2, 'large.webp'],
      ],
    },
    { width: 30, height: 30, files: [[1, 'single.webp']] },
  ],
  frames: {
    'cards/ace': { page: 0, rect: [10, 20, 30, 8], full: [40, 10, 4, 2], borders: [5, 0, 5, 0] },
    'cards/two': { page: 0, rect: [50, 20, 30, 10] },
    'one/face': { page: 1, rect: [0, 0, 30, 30] },
  },
  atlases: ['cards'],
  sounds: { hello: { file: 'art/hello.mp3', seconds: 2 } },
  data: { file: 'data', json: ['tables/a', 'tables/b'], texts: ['one/note'] },
  files: {},
};

const files: Record<string, string> = {
  manifest: JSON.stringify(common),
  data: '{"a":1}\n[2]\n"line"',
};
let read: string[] = [];
let density = 1;
let assets: Assets;

beforeEach(() => {
  read = [];
  density = 1;
  assets = new Assets();
  assets.setUp(
    { common: { version: 'v7', file: 'manifest' } },
    { shop: async () => ({ default: { './dialog.tsx': dialog, './row.tsx': row, './broken.tsx': broken } }) },
  );
  assets.host = {
    get density() {
      return density;
    },
    async read(address) {
      read.push(address);
      if (!(address in files)) throw new Error(`${address} did not arrive`);
      return new TextEncoder().encode(files[address]).buffer;
    },
    async picture(address) {
      read.push(address);
      return { source: null, width: 7, height: 7 };
    },
    async warm(address) {
      read.push(address);
    },
  };
});

afterEach(() => expect(assets.pending).toBe(0));

const load = <T extends Asset | Asset[]>(request: LoadRequest, progress?: (...now: number[]) => void): Promise<T> =>
  new Promise((resolve, reject) =>
    assets.load(
      { bundle: 'common', ...request },
      {},
      (a, b) => progress?.(a, b),
      (error, result) => (error ? reject(error) : resolve(result as T)),
    ),
  );

test.each([
  [1, 'small.webp', { x: 10, y: 20, width: 30, height: 8 }],
  [2, 'large.webp', { x: 20, y: 40, width: 60, height: 16 }],
])('at pixel density %d a picture loads from %s', async (now, file, rect) => {
  density = now;
  const frame = await load<SpriteFrame>({ path: '/cards/ace' });
  expect(read).toEqual(['manifest', file]);
  expect(frame).toMatchObject({
    name: 'ace',
    rect,
    width: 40,
    height: 10,
    trimmed: { x: 4, y: 0, width: 30, height: 8 },
    borders: { left: 5, right: 5 },
  });
});

test('looks up paths, folders and types without loading', async () => {
  await load({ path: 'tables/a' });
  const bundle = assets.bundles.get('common')!;
  expect(bundle.getInfos('./one/face').map((info) => info.type)).toEqual([SpriteFrame, Texture]);
  expect(bundle.getInfo('/one/face', Texture)!.type).toBe(Texture);
  expect(bundle.getInfo('/one/face', JsonAsset)).toBeNull();
  expect(bundle.getDir('/cards/').map((info) => info.path)).toEqual(['cards/ace', 'cards/two']);
  expect(bundle.getDir('/', Texture).map((info) => info.path)).toEqual(['one/face']);
  expect(bundle.get('/cards/ace')).toBeNull();
  expect(assets.bundleVersion('common')).toBe('v7');
});

test('loads an asset once for simultaneous requests, and keeps the order of lists', async () => {
  const progress: number[][] = [];
  const [[two, ace], again, atlas] = await Promise.all([
    load<SpriteFrame[]>({ path: ['cards/two', 'cards/ace'] }, (...now) => progress.push(now)),
    load<SpriteFrame>({ path: 'cards/ace' }),
    load<SpriteAtlas>({ path: 'cards' }),
  ]);
  expect(ace).toBe(again);
  expect(atlas.getSpriteFrame('two')).toBe(two);
  expect(atlas.getSpriteFrame('three')).toBeNull();
  expect(progress.at(-1)).toEqual([4, 4]);
  expect(read).toEqual(['manifest', 'small.webp']);
  expect(await load<JsonAsset[]>({ dir: '/tables', type: JsonAsset })).toMatchObject([
    { json: { a: 1 } },
    { json: [2] },
  ]);
  expect(await load({ path: 'one/note' })).toMatchObject({ text: 'line' });
});

test('freeing an asset frees those that only it used', async () => {
  const ace = await load<SpriteFrame>({ path: 'cards/ace' });
  const two = await load<SpriteFrame>({ path: 'cards/two' });
  ace.addRef();
  two.addRef();
  ace.decRef();
  expect(ace.isValid).toBe(true);
  assets.freeUnused();
  expect([ace.isValid, two.isValid, two.texture.isValid]).toEqual([false, true, true]);
  two.decRef(true);
  expect([two.isValid, two.texture.isValid, assets.cache.size]).toEqual([false, false, 0]);
  expect(await load({ path: 'cards/ace' })).not.toBe(ace);
});

test('loads prefabs that refer to each other, also after they were freed', async () => {
  for (let round = 0; round < 2; round++) {
    await Promise.all([load({ bundle: 'shop', path: 'dialog' }), load({ bundle: 'shop', path: 'row' })]);
    const ace = assets.get(icon)!;
    expect([dialog.isValid, row.isValid, ace.refCount]).toEqual([true, true, 2]);
    assets.free(dialog);
    assets.free(row);
    expect(ace.isValid).toBe(false);
  }
});

test.each([
  ['a path', { path: 'cards/king' }, true],
  ['a folder', { dir: 'dogs' }, true],
  ['a kind', { path: 'cards/ace', type: JsonAsset }, true],
  ['a bundle', { bundle: 'farm', path: 'cow' }, true],
  ['what a prefab needs', { bundle: 'shop', path: 'broken' }, true],
  ['a known file', { path: 'tables/a' }, false],
])('tells whether a retry is useful: %s is missing', async (_, request, missing) => {
  const { data } = files;
  delete files.data;
  try {
    const error = await load(request).catch((reason: unknown) => reason);
    expect(error).toBeInstanceOf(Error);
    expect(error instanceof AssetError && error.missing).toBe(missing);
    expect([...assets.cache.values()].filter((asset) => asset.refCount > 0 && !(asset instanceof Texture))).toEqual([]);
  } finally {
    files.data = data!;
  }
  await load({ path: 'tables/a' });
});

test('loads remote files by their ending, and survives a callback that throws', async () => {
  const errors: unknown[] = [];
  const { onError } = watch;
  watch.onError = (error) => errors.push(error);
  const remote = (url: string, ext?: string) =>
    new Promise((resolve) =>
      assets.loadRemote(url, ext ? { ext } : {}, (_, asset) => {
        resolve(asset);
        throw new Error('late');
      }),
    );
  expect(await remote('https://a.b/heads/1.png?x=2.json')).toBeInstanceOf(Texture);
  expect(await remote('https://a.b/head', '.jpg')).toBeInstanceOf(Texture);
  files['https://a.b/c.json'] = '{}';
  expect(await remote('https://a.b/c.json')).toBeInstanceOf(JsonAsset);
  await load({ path: 'tables/a' });
  files['art/hello.mp3'] = 'sound';
  expect(await remote('http://host/art/hello.mp3')).toMatchObject({ name: 'hello', duration: 2 });
  watch.onError = onError;
  expect(errors).toHaveLength(4);
});

test('rejects the login page of a public network in place of a data file, and loads the file again', async () => {
  const data = files['data']!;
  files['data'] = '<html>Welcome</html>';
  await expect(load({ path: 'tables/a' })).rejects.toThrow('something else');
  files['data'] = data;
  expect(await load({ path: 'tables/a' })).toBeInstanceOf(JsonAsset);
});

test('preloads a few files at a time, the most urgent first', async () => {
  const [waiting, ends]: [string[], (() => void)[]] = [[], []];
  const ahead = new AheadOfNeed();
  const add = (name: string, preset?: string): Promise<void> =>
    ahead.add(() => {
      waiting.push(name);
      return new Promise((end) => ends.push(end));
    }, preset);
  const all = ['1', '2', '3', '4', '5', '6', '7'].map((name) => add(name));
  all.push(add('soon', 'secondary'));
  expect(waiting.join()).toBe('1,2,3,4,5,soon');
  ends.splice(0, 2).forEach((end) => end());
  await all[1];
  await Promise.resolve();
  expect(waiting.join()).toBe('1,2,3,4,5,soon,6');
});
