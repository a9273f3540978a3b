// Writes the manifest of each bundle for the asset loader, the list of all bundles, and the types of the asset routes.

import fs from 'node:fs';
import path from 'node:path';
import type { BundleList, Manifest } from '#engine/assets/manifest.ts';
import type { FontList } from '#engine/fonts.ts';
import type { Art } from './art.ts';
import { hash, root } from './cache.ts';
import { licences } from './licences.ts';
import type { Made } from './make.ts';
import { publish, sweep, writeWhole } from './publish.ts';
import { bundleNames, filesBelow, PICTURE, SOUND } from './sources.ts';

/** Bundles that contain only scripts. */
const SCRIPTS = [
  'gameProto-src',
  'manorCore-src',
  'manorOther-src',
  'activity-src',
  'hall-src',
  'room-src',
  'shop-src',
];
/** Files in asset folders that aren't assets. */
const TOOLS = /^(art|index)\.ts$|\.test\.tsx?$|\.md$/;
const CODE = /\.tsx?$/;
/** Asset type by the function that creates it. */
const KINDS: Readonly<Record<string, string>> = {
  prefab: 'Prefab',
  SkeletonData: 'SkeletonData',
  AnimationClip: 'AnimationClip',
  TileSet: 'TileSet',
};

const generated = path.join(root, 'generated');
const nothing: Made = { pages: [], frames: {}, atlases: [], sounds: {}, figures: [] };

function write(name: string, text: string): void {
  const file = path.join(generated, name);
  if (!fs.existsSync(file) || fs.readFileSync(file, 'utf8') !== text) writeWhole(file, text);
}

interface Code {
  path: string;
  /** Empty: only a part of a prefab, not an asset itself. */
  kind: string;
  needs: string[];
}

/** Type and dependencies of an asset that is written as code. */
function codeOf(bundle: string, file: string): Code {
  const text = fs.readFileSync(path.join(root, 'assets', bundle, file), 'utf8');
  const named = Array.from(text.matchAll(/(?<![\w/])R(?:\.(\w+)|\[['"]([^'"]+)['"]\])/g), ([, a, b]) => (a ?? b)!);
  const made = /export default (\w+)/.exec(text)?.[1];
  return {
    path: file.replace(CODE, ''),
    kind: made ? (KINDS[made] ?? 'Asset') : '',
    // The components of the kit use pictures of the common bundle.
    needs: text.includes('client/kit/') ? [...named, 'common'] : named,
  };
}

function dataOf(bundle: string, files: readonly string[]): Manifest['data'] {
  const read = (file: string) => fs.readFileSync(path.join(root, 'assets', bundle, file), 'utf8');
  const json = files.filter((file) => file.endsWith('.json'));
  const texts = files.filter((file) => file.endsWith('.txt'));
  if (json.length + texts.length === 0) return null;
  const lines = [
    ...json.map((file) => JSON.stringify(JSON.parse(read(file)))),
    ...texts.map((file) => JSON.stringify(read(file))),
  ];
  const plain = (file: string) => file.replace(/\.\w+$/, '');
  return {
    file: publish(Buffer.from(lines.join('\n')), `${bundle}/data.txt`),
    json: json.map(plain),
    texts: texts.map(plain),
  };
}

interface Folder {
  kind?: string;
  inside: Map<string, Folder>;
}

/** The TypeScript type of a folder in the route tree. */
function typeOf({ kind, inside }: Folder): string {
  const own = `N<${kind ?? ''}>`.replace('<>', '');
  if (inside.size === 0) return own;
  const members = Array.from(inside, ([name, folder]) => `${JSON.stringify(name)}: ${typeOf(folder)}`);
  return `${own} & { ${members.join('; ')} }`;
}

function treeOf({ frames, atlases, sounds, data, files }: Manifest, code: readonly Code[]): Folder {
  const top: Folder = { inside: new Map() };
  const add = (kind: string, paths: readonly string[]) => {
    for (const one of paths) {
      let folder = top;
      for (const name of one.split('/')) {
        if (!folder.inside.has(name)) folder.inside.set(name, { inside: new Map() });
        folder = folder.inside.get(name)!;
      }
      if (folder.kind) throw new Error(`Two assets are called ${one}: ${folder.kind} and ${kind}`);
      folder.kind = kind;
    }
  };
  add('SpriteAtlas', atlases);
  add('SpriteFrame', Object.keys(frames));
  add('AudioClip', Object.keys(sounds));
  add('JsonAsset', data?.json ?? []);
  add('TextAsset', data?.texts ?? []);
  add('Asset', Object.keys(files));
  for (const { path: one, kind } of code) if (kind) add(kind, [one]);
  return top;
}

function bundleOf(name: string, { figures, ...made }: Made): { manifest: Manifest; tree: Folder } {
  const files = filesBelow(`assets/${name}`).filter((file) => !TOOLS.test(file));
  const code = files.filter((file) => CODE.test(file)).map((file) => codeOf(name, file));
  const others = files.filter((file) => ![PICTURE, SOUND, CODE, /\.(json|txt)$/].some((one) => one.test(file)));
  const manifest: Manifest = {
    name,
    deps: [...new Set(code.flatMap(({ needs }) => needs))].filter((one) => one !== name).sort(),
    ...made,
    data: dataOf(name, files),
    files: Object.fromEntries(
      others.map((file) => [
        file.replace(/\.\w+$/, ''),
        publish(path.join(root, 'assets', name, file), `${name}/${file}`),
      ]),
    ),
  };
  const described = figures.map((path) => ({ path, kind: 'SkeletonData', needs: [] }));
  return { manifest, tree: treeOf(manifest, [...code, ...described]) };
}

function filesOf({ pages, sounds, data, files }: Manifest): string[] {
  return [
    ...pages.flatMap((page) => page.files.map(([, file]) => file)),
    ...Object.values(sounds).map(({ file }) => file),
    ...(data ? [data.file] : []),
    ...Object.values(files),
  ];
}

/**
 * Writes the bundle list, and the manifests of all bundles that are drawn. The file name of a manifest depends only on its
 * sources, so the program can be built before the art is finished. `key` is the hash of all art sources.
 */
export function writeManifests({ key, bundles }: Art, fonts: { list: FontList; files: readonly string[] }): void {
  const used = new Set(fonts.files);
  const list: Record<string, BundleList[string]> = {};
  const types: string[] = SCRIPTS.map((name) => `  readonly ${JSON.stringify(name)}: N;`);
  const names = bundleNames();
  for (const name of names) {
    const made = bundles[name];
    const { manifest, tree } = bundleOf(name, made ?? nothing);
    const { deps, data, files } = manifest;
    const version = hash(key, JSON.stringify([name, deps, data, files]));
    const file = `art/${name}.${version.slice(0, 8)}.json`;
    list[name] = { version, file };
    if (made) write(`public/${file}`, JSON.stringify(manifest));
    for (const one of [file, ...filesOf(manifest)]) used.add(one);
    types.push(`  readonly ${JSON.stringify(name)}: ${typeOf(tree)};`);
  }
  write('public/licences.txt', licences());
  write('fonts.json', JSON.stringify(fonts.list));
  write('bundles.json', JSON.stringify(list, null, 1));
  // The files below are only written once all bundles are finished.
  if (!names.every((name) => bundles[name])) return;
  sweep(used);
  write(
    'routes.d.ts',
    `// Written by the build: every asset there is.
import type {
  AnimationClip, Asset, AudioClip, JsonAsset, Prefab, SkeletonData, SpriteAtlas, SpriteFrame, TextAsset, TileSet,
} from '#engine';
import type { RouteNode as N } from '#client/framework/res/res-route.ts';

export interface Routes {
${types.join('\n')}
}
`,
  );
}
