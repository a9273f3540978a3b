// Measures the config tables' share of the start: loading, parsing and indexing. The files are in the cache, so only the
// script's time counts.

import { assets } from '#engine';
import { listBundles } from '#client/bundles.ts';
import { configTables, loadConfigTables } from '#client/src/config/bootTables.ts';
import list from '#generated/bundles.json';

const ROUNDS = 15;

/** Loads the files into the cache. */
async function readAhead(): Promise<void> {
  const { host } = assets;
  const { file } = list['gameJson-assets'];
  const manifest = await host.read(file);
  const { data } = JSON.parse(new TextDecoder().decode(manifest)) as { data: { file: string } };
  const files = new Map([
    [file, manifest],
    [data.file, await host.read(data.file)],
  ]);
  const read = async (address: string): Promise<ArrayBuffer> => files.get(address)!;
  assets.host = { density: 1, read, picture: host.picture, warm: host.warm };
}

async function measure(): Promise<number> {
  const began = performance.now();
  const broken = await loadConfigTables();
  const took = performance.now() - began;
  if (broken.length > 0) throw new Error(`damaged: ${broken.join(', ')}`);
  for (const table of configTables) table.loaded = false;
  for (const asset of assets.cache.values()) assets.free(asset);
  return took;
}

async function run(): Promise<void> {
  listBundles();
  await readAhead();
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) times.push(await measure());
  const [first] = times;
  const figures = {
    'configuration tables, first load, ms': first!,
    'configuration tables, ms': times.sort((a, b) => a - b)[ROUNDS >> 1]!,
  };
  (window as unknown as { figures: typeof figures }).figures = figures;
}

void run();
