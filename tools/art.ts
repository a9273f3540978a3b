// Keeps the pictures, sounds, data and fonts below `generated/` up to date with their sources, for the build, the
// development server and the tests.

import { execFile } from 'node:child_process';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { promisify } from 'node:util';
import type { Plugin } from 'vite';
import type { BundleList } from '#client/engine/assets/manifest.ts';
import type { FontList } from '#client/engine/fonts.ts';
import { hash, root } from './cache.ts';
import { makeFonts } from './fonts.ts';
import type { Art } from './make.ts';
import { writeManifests } from './manifests.ts';
import { keyOf } from './sources.ts';

/** Those that the page opens at its start. */
const FIRST_BUNDLES = ['RLogin', 'common'];

const run = promisify(execFile);
const file = path.join(root, 'generated/art.json');

/** All that is drawn and played, made anew if its sources changed. */
async function upToDate(): Promise<Art> {
  const sounds = hash(keyOf('art/sound', /\.(ts|mjs)$/), keyOf('assets', /\.mp3$/));
  const key = hash(
    sounds,
    keyOf('art', /^(groups|look\/(?!mock|tools).*)\.(ts|json)$/),
    keyOf('assets', /(^|\/)art\.ts$|\.(png|jpe?g|webp)$/),
    keyOf('tools', /^(benefits|heads|icons|make|manifests|pictures|publish|sound)\.ts$/),
  );
  const read = () => JSON.parse(fs.readFileSync(file, 'utf8')) as Art;
  if (fs.existsSync(file)) {
    const art = read();
    if (art.key === key) return art;
  }
  fs.mkdirSync(path.dirname(file), { recursive: true });
  console.log('Drawing pictures and playing sounds that are new or changed. All of them take a minute or two...');
  await run(process.execPath, ['tools/run.js', 'tools/make.ts', key, sounds], {
    cwd: root,
    env: { ...process.env, UV_THREADPOOL_SIZE: String(os.availableParallelism()) },
    maxBuffer: 1e8,
  });
  return read();
}

async function update(): Promise<void> {
  const [art, fonts] = await Promise.all([upToDate(), makeFonts()]);
  writeManifests(art, fonts);
}

export const art = (): Plugin => ({
  name: 'art',
  // Before all else: other modules import what is written here.
  config: { order: 'pre', handler: update },
  // The start waits for the fonts and for its first bundles, so they come beside the script.
  transformIndexHtml(_, { path: page, bundle = {} }) {
    if (page !== '/index.html') return [];
    const read = (name: string): unknown => JSON.parse(fs.readFileSync(path.join(root, 'generated', name), 'utf8'));
    const { program } = read('fonts.json') as FontList;
    const bundles = read('bundles.json') as BundleList;
    const scripts = Object.values(bundle).filter((one) => one.type === 'chunk' && FIRST_BUNDLES.includes(one.name));
    const links = [
      ...[program, ...FIRST_BUNDLES.map((name) => bundles[name]!.file)].map((file) => ({ rel: 'preload', file })),
      ...scripts.map(({ fileName }) => ({ rel: 'modulepreload', file: fileName })),
    ];
    return links.map(({ rel, file }) => ({
      tag: 'link',
      attrs: { rel, href: `/${file}`, crossorigin: true, ...(rel === 'preload' && { as: 'fetch' }) },
      injectTo: 'head',
    }));
  },
  configureServer(server) {
    const sources = [path.join(root, 'art') + path.sep, path.join(root, 'assets') + path.sep];
    let last = Promise.resolve();
    server.watcher.on('all', (event, changed) => {
      if (!sources.some((folder) => changed.startsWith(folder))) return;
      // A changed prefab alone needs nothing from here.
      if (event === 'change' && changed.endsWith('.tsx')) return;
      last = last.then(update).then(
        () => server.ws.send({ type: 'full-reload' }),
        (error: unknown) => server.config.logger.error(String(error)),
      );
    });
  },
});
