// Lists the source files of pictures and sounds.

import fs from 'node:fs';
import path from 'node:path';
import { hash, root } from './cache.ts';

/** All files in a folder of the project, relative to it. */
export function filesBelow(folder: string): string[] {
  const top = path.join(root, folder);
  if (!fs.existsSync(top)) return [];
  return fs
    .readdirSync(top, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => path.relative(top, path.join(entry.parentPath, entry.name)).replaceAll(path.sep, '/'))
    .sort();
}

/** Bundles that the page needs at the start. */
export const LOGIN_BUNDLES = ['RLogin', 'common'];
/** `gameSound` is always included: its sounds are made from code, so its folder may be missing. */
export const bundleNames = (): string[] =>
  [...new Set([...fs.readdirSync(path.join(root, 'assets')), 'gameSound'])].sort();

export const PICTURE = /\.(png|jpe?g|webp)$/;
export const SOUND = /\.mp3$/;

/** Hash of all files in a folder whose names match the pattern. */
export function keyOf(folder: string, pattern: RegExp): string {
  const files = filesBelow(folder).filter((file) => pattern.test(file) && !file.endsWith('.test.ts'));
  return hash(...files.flatMap((file) => [file, fs.readFileSync(path.join(root, folder, file))]));
}
