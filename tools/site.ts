// Finishes the built site: adds pictures and sounds, and compressed copies of scripts and data. Since players may be online,
// new files are added first and unused ones are deleted afterwards.

import fs from 'node:fs';
import path from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { Plugin, Rolldown } from 'vite';
import { root } from './cache.ts';
import { filesBelow } from './sources.ts';

const brotli = promisify(brotliCompress);
const zip = promisify(gzip);
const TEXT = /\.(js|css|html|json|txt)$/;
const COPY = /\.(br|gz)$/;
const ART = 'generated/public';
const SITE = 'dist/client';
const ageOf = (file: string): number => fs.statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0;

/** Copies new pictures and sounds into the site. */
export function bringArt(): void {
  for (const name of filesBelow(ART)) {
    const [from, to] = [path.join(root, ART, name), path.join(root, SITE, name)];
    if (ageOf(to) >= ageOf(from)) continue;
    fs.mkdirSync(path.dirname(to), { recursive: true });
    fs.copyFileSync(from, `${to}.${process.pid}`);
    fs.renameSync(`${to}.${process.pid}`, to);
  }
}

async function compress(file: string): Promise<void> {
  const data = fs.readFileSync(file);
  if (data.length < 1000 || ageOf(`${file}.gz`) > ageOf(file)) return;
  // The highest quality takes twice as long and saves only 2 %.
  const params = { [constants.BROTLI_PARAM_QUALITY]: 10, [constants.BROTLI_PARAM_SIZE_HINT]: data.length };
  fs.writeFileSync(`${file}.br`, await brotli(data, { params }));
  fs.writeFileSync(`${file}.gz`, await zip(data));
}

export async function compressSite(): Promise<void> {
  const texts = filesBelow(SITE).filter((name) => TEXT.test(name));
  await Promise.all(texts.map((name) => compress(path.join(root, SITE, name))));
}

/** Deletes files of earlier builds. */
function sweep(built: ReadonlySet<string>): void {
  const used = new Set([...built, ...filesBelow(ART)]);
  for (const name of filesBelow(SITE))
    if (!used.has(name.replace(COPY, ''))) fs.rmSync(path.join(root, SITE, name), { force: true });
}

/** Files of each script that loads later, by name, with dependencies first. */
function partsOf(bundle: Rolldown.OutputBundle): Record<string, string[]> {
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk');
  const met = (file: string, files = new Set<string>(), way: readonly string[] = []): Set<string> => {
    const needed = chunks.find(({ fileName }) => fileName === file)?.imports ?? [];
    for (const one of needed) if (!files.has(one) && !way.includes(one)) met(one, files, [...way, file]);
    return files.add(file);
  };
  const first = new Set(chunks.filter(({ isEntry }) => isEntry).flatMap(({ fileName }) => [...met(fileName)]));
  const later = chunks.filter(({ fileName }) => !first.has(fileName));
  return Object.fromEntries(
    later.map(({ name, fileName }) => [name, [...met(fileName)].filter((file) => !first.has(file))]),
  );
}

export const site = (): Plugin => {
  let built = new Set<string>();
  return {
    name: 'site',
    apply: (config, { command }) => command === 'build' && config.build?.outDir === SITE && !config.build.ssr,
    transformIndexHtml: {
      order: 'post',
      handler: (_, { bundle }) => [
        {
          tag: 'script',
          attrs: { type: 'application/json', id: 'scripts' },
          children: JSON.stringify(partsOf(bundle!)),
        },
      ],
    },
    writeBundle(_, bundle) {
      built = new Set(Object.keys(bundle));
    },
    async closeBundle(error) {
      if (error) return;
      bringArt();
      sweep(built);
      // The compressed copies belong to the previous page.
      for (const ending of ['br', 'gz']) fs.rmSync(path.join(root, SITE, `index.html.${ending}`), { force: true });
      if (!process.env.ART_LATER) await compressSite();
    },
  };
};
