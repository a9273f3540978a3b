// Makes all pictures and sounds of the game, and `generated/art.json`, which tells of them. The build starts it as a
// process of its own, because drawing takes all processors.

import fs from 'node:fs';
import path from 'node:path';
import type { Manifest } from '#client/engine/assets/manifest.ts';
import type { Group } from '../art/groups.ts';
import { makeBenefits } from './benefits.ts';
import { root, tidy } from './cache.ts';
import { makeHeads } from './heads.ts';
import { makeIcons } from './icons.ts';
import { drawGroup } from './pictures.ts';
import { publish } from './publish.ts';
import { makeSounds } from './sound.ts';
import { filesBelow, PICTURE } from './sources.ts';

export interface Made extends Pick<Manifest, 'pages' | 'frames' | 'atlases' | 'sounds'> {
  /** Paths of the skeletons that the art describes. */
  figures: readonly string[];
}
export interface Art {
  /** Stands for all sources. */
  key: string;
  bundles: Record<string, Made>;
}

const listed = import.meta.glob<readonly Group[]>('../assets/*/art.ts', { eager: true, import: 'default' });

/** Picture files of a bundle by the path of the picture. */
const filesOf = (bundle: string): Map<string, string> =>
  new Map(
    filesBelow(`assets/${bundle}`)
      .filter((file) => PICTURE.test(file))
      .map((file) => [file.replace(PICTURE, ''), path.join(root, 'assets', bundle, file)]),
  );

async function picturesOf(bundle: string): Promise<Made> {
  const groups = [...(listed[`../assets/${bundle}/art.ts`] ?? [])];
  const files = filesOf(bundle);
  const drawn = new Set(groups.flatMap(({ frames }) => frames.map(({ name }) => name)));
  const own = [...files.keys()].filter((name) => !drawn.has(name));
  if (own.length > 0) groups.push({ frames: own.map((name) => ({ name, svg: '', slice: undefined })), single: true });

  const pages: Manifest['pages'][number][] = [];
  const frames: Record<string, Manifest['frames'][string]> = {};
  for (const group of await Promise.all(groups.map((one) => drawGroup(one, files)))) {
    const first = pages.length;
    for (const page of group.pages)
      pages.push({
        ...page,
        files: page.files.map(([scale, file]) => [scale, publish(path.join(group.folder, file), `${bundle}/${file}`)]),
      });
    for (const [name, cut] of Object.entries(group.frames)) frames[name] = { ...cut, page: cut.page + first };
  }
  const figures = Object.assign({}, ...groups.map((group) => group.figures)) as object;
  if (Object.keys(figures).length > 0) {
    fs.mkdirSync(path.join(root, 'generated/figures'), { recursive: true });
    fs.writeFileSync(path.join(root, `generated/figures/${bundle}.json`), JSON.stringify(figures));
  }
  return {
    pages,
    frames,
    atlases: groups.flatMap(({ atlas }) => atlas ?? []),
    sounds: {},
    figures: Object.keys(figures),
  };
}

async function make(key: string, soundKey: string): Promise<void> {
  const names = fs.readdirSync(path.join(root, 'assets'));
  const [pictures, { folder, sounds }] = await Promise.all([
    Promise.all(names.map(async (name) => [name, await picturesOf(name)] as const)),
    makeSounds(soundKey),
    makeHeads(),
    makeBenefits(),
    makeIcons(),
  ]);
  const bundles: Record<string, Made> = Object.fromEntries(pictures);
  for (const [name, sound] of Object.entries(sounds)) {
    const bundle = name.slice(0, name.indexOf('/'));
    bundles[bundle] ??= { pages: [], frames: {}, atlases: [], sounds: {}, figures: [] };
    (bundles[bundle].sounds as Record<string, typeof sound>)[name.slice(bundle.length + 1)] = {
      ...sound,
      file: publish(path.join(folder, sound.file), sound.file),
    };
  }
  fs.writeFileSync(path.join(root, 'generated/art.json'), JSON.stringify({ key, bundles } satisfies Art));
  tidy();
}

const [, , key = '', soundKey = ''] = process.argv;
await make(key, soundKey);
