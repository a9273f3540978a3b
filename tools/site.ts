// Puts the built site together: the program, pictures and sounds, and compressed copies of scripts and data, which the
// server sends instead. Players may be on it: new files come beside the old ones, which go when nothing names them.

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

/** Brings in the pictures and sounds that are new. */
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
  // The highest quality takes twice as long for two percent.
  const params = { [constants.BROTLI_PARAM_QUALITY]: 10, [constants.BROTLI_PARAM_SIZE_HINT]: data.length };
  fs.writeFileSync(`${file}.br`, await brotli(data, { params }));
  fs.writeFileSync(`${file}.gz`, await zip(data));
}

export async function compressSite(): Promise<void> {
  const texts = filesBelow(SITE).filter((name) => TEXT.test(name));
  await Promise.all(texts.map((name) => compress(path.join(root, SITE, name))));
}

/** Removes what earlier builds left behind. */
function sweep(built: ReadonlySet<string>): void {
  const used = new Set([...built, ...filesBelow(ART)]);
  for (const name of filesBelow(SITE))
    if (!used.has(name.replace(COPY, ''))) fs.rmSync(path.join(root, SITE, name), { force: true });
}

/** The files of each script that loads later, by its name: each stands behind those that it needs. */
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
      // What was compressed of the page before must not stand for this one.
      for (const ending of ['br', 'gz']) fs.rmSync(path.join(root, SITE, `index.html.${ending}`), { force: true });
      if (!process.env.ART_LATER) await compressSite();
    },
  };
};
