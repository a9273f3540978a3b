import fs from 'node:fs';
import { expect, test } from 'vitest';
import { assets, SpriteAtlas, SpriteFrame, type Asset, type Bundle, type LoadRequest } from '#engine';
import list from '#generated/bundles.json';
import { DRESS_UP } from './hall/dressUp/dressUpTable.ts';

const open = (name: string): Promise<Bundle> =>
  new Promise((resolve, reject) =>
    assets.loadBundle(name, {}, (error, bundle) => (error ? reject(error) : resolve(bundle!))),
  );
const load = (request: LoadRequest): Promise<Asset | Asset[]> =>
  new Promise((resolve, reject) =>
    assets.load(request, {}, null, (error, asset) => (error ? reject(error) : resolve(asset!))),
  );

test.each(Object.keys(list))('loads everything in %s, and all its files exist', async (name) => {
  const bundle = await open(name);
  const { pages, sounds, files } = bundle.manifest;
  const named = [...pages.flatMap((page) => page.files.map(([, file]) => file)), ...Object.values(files)];
  for (const file of [...named, ...Object.values(sounds).map((sound) => sound.file)])
    expect(fs.existsSync(`generated/public/${file}`), file).toBe(true);
  const all = bundle.getDir('/');
  if (all.length > 0) expect(await load({ bundle: name, dir: '/' })).toHaveLength(all.length);
  assets.freeUnused();
});

test("gives the card table's pictures their sizes", async () => {
  const atlas = (await load({ bundle: 'common', path: '/poker/Poker' })) as SpriteAtlas;
  expect(atlas.getSpriteFrame('poker_view_bg')).toMatchObject({ width: 140, height: 190 });
  const button = (await load({ bundle: 'common', path: '/ui/btn_amber_l' })) as SpriteFrame;
  expect(button).toMatchObject({ width: 80, height: 88, borders: { left: 32, top: 0, right: 32, bottom: 0 } });
  assets.freeUnused();
  expect(assets.cache.size).toBe(0);
});

test('has a picture or animation for everything to dress up with', async () => {
  const common = await open('common');
  const rows = [...DRESS_UP.values()].flatMap((kind) => [...kind.rows.values()]);
  const missing = rows
    .map(({ isSpine, spineUrl, url }) => (isSpine ? spineUrl : url))
    .filter((url) => !common.getInfo(`dressup/${url}`));
  expect(missing).toEqual([]);
});
