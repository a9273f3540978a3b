// Updates the pictures, sounds, data and fonts in `generated/` when their sources change. Used by the build, the development
// server and the tests.

import { fork } from 'node:child_process';
import { EventEmitter, once } from 'node:events';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import type { Plugin } from 'vite';
import type { BundleList } from '#engine/assets/manifest.ts';
import type { FontList } from '#engine/fonts.ts';
import { hash, root } from './cache.ts';
import { makeFonts } from './fonts.ts';
import type { Made, News } from './make.ts';
import { writeManifests } from './manifests.ts';
import { writeWhole } from './publish.ts';
import { keyOf, LOGIN_BUNDLES } from './sources.ts';

export interface Art {
  /** Hash of all sources. */
  key: string;
  /** Bundles that are finished. */
  bundles: Record<string, Made>;
}

const file = path.join(root, 'generated/art.json');

/** Draws the pictures and synthesises the sounds in a separate process. Fails if that process fails. */
async function make(soundKey: string, onNews: (news: News) => void): Promise<void> {
  const env = { ...process.env, UV_THREADPOOL_SIZE: String(os.availableParallelism()) };
  const maker = fork(path.join(root, 'tools/run.js'), ['tools/make.ts', soundKey], { cwd: root, env });
  maker.on('message', (news) => onNews(news as News));
  // Its last messages may arrive after it has exited.
  const [[code]] = await Promise.all([once(maker, 'exit'), once(maker, 'disconnect')]);
  if (code !== 0) throw new Error('The pictures and sounds could not be made.');
}

/** The stages of making pictures and sounds. Each includes the ones before it. */
export interface Making {
  /** The program can be built. */
  lists: Promise<void>;
  login: Promise<void>;
  all: Promise<void>;
}

/** Makes what has changed. `onBundle` is called for each finished bundle, `onPart` with the progress. */
export function makeArt(onPart: (done: number, all: number) => void, onBundle = (): void => {}): Making {
  const sounds = hash(keyOf('art/sound', /\.(ts|mjs)$/), keyOf('assets', /\.mp3$/));
  const key = hash(
    sounds,
    keyOf('art', /^(groups|look\/(?!mock|tools).*)\.(ts|json)$/),
    keyOf('assets', /(^|\/)art\.ts$|\.(png|jpe?g|webp)$/),
    keyOf('tools', /^(art|benefits|heads|icons|make|manifests|pictures|publish|sound)\.ts$/),
    keyOf('node_modules/sharp', /^package\.json$/),
  );
  const fonts = makeFonts();
  const kept = fs.existsSync(file) ? (JSON.parse(fs.readFileSync(file, 'utf8')) as Art) : null;
  if (kept?.key === key) {
    const lists = fonts.then((made) => writeManifests(kept, made));
    return { lists, login: lists, all: lists };
  }

  const art: Art = { key, bundles: {} };
  const steps = new EventEmitter();
  const [figures, drawn] = [once(steps, 'figures'), once(steps, 'login')];
  const hear = async (news: News): Promise<void> => {
    if (news === 'figures') steps.emit('figures');
    else if ('done' in news) onPart(news.done, news.all);
    else {
      art.bundles[news.bundle] = news.made;
      writeManifests(art, await fonts);
      onBundle();
      if (LOGIN_BUNDLES.every((name) => art.bundles[name])) steps.emit('login');
    }
  };
  const made = make(sounds, (news) => void hear(news));
  const lists = Promise.all([fonts, Promise.race([figures, made])]).then(([list]) => writeManifests(art, list));
  const all = Promise.all([made, lists]).then(async () => {
    writeManifests(art, await fonts);
    writeWhole(file, JSON.stringify(art));
  });
  const login = Promise.race([drawn, all]).then(() => {});
  // Avoids unhandled rejections for stages that nothing awaits.
  for (const step of [lists, login, all]) step.catch(() => {});
  return { lists, login, all };
}

/** Interval of the progress messages. */
const MESSAGE_SECONDS = 5;

async function update(): Promise<void> {
  let told = 0;
  await makeArt((done, all) => {
    if (Date.now() < told + MESSAGE_SECONDS * 1000) return;
    if (!told) console.log('Drawing pictures and playing sounds that are new or changed.');
    else console.log(`${done} of ${all} parts are ready.`);
    told = Date.now();
  }).all;
}

export const art = (): Plugin => ({
  name: 'art',
  // Must run first: other modules import the files written here.
  config: {
    order: 'pre',
    async handler() {
      // With ART_LATER, the caller makes the art itself, in parallel.
      if (!process.env.ART_LATER) await update();
    },
  },
  // Preload the fonts and the first bundles together with the script, since the start needs them all.
  transformIndexHtml(_, { path: page, bundle = {} }) {
    if (page !== '/index.html') return [];
    const read = (name: string): unknown => JSON.parse(fs.readFileSync(path.join(root, 'generated', name), 'utf8'));
    const { first } = read('fonts.json') as FontList;
    const bundles = read('bundles.json') as BundleList;
    const scripts = Object.values(bundle).filter((one) => one.type === 'chunk' && LOGIN_BUNDLES.includes(one.name));
    const links = [
      ...[first, ...LOGIN_BUNDLES.map((name) => bundles[name]!.file)].map((file) => ({ rel: 'preload', file })),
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
    server.watcher.add(sources);
    server.watcher.on('all', (event, changed) => {
      if (!sources.some((folder) => changed.startsWith(folder))) return;
      // A changed prefab needs no new art.
      if (event === 'change' && changed.endsWith('.tsx')) return;
      last = last.then(update).then(
        () => server.ws.send({ type: 'full-reload' }),
        (error: unknown) => server.config.logger.error(String(error)),
      );
    });
  },
});
