// The files that the art is made from.

import fs from 'node:fs';
import path from 'node:path';
import { hash, root } from './cache.ts';

/** All files below a folder of the project, as paths from there. */
export function filesBelow(folder: string): string[] {
  const top = path.join(root, folder);
  if (!fs.existsSync(top)) return [];
  return fs
    .readdirSync(top, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => path.relative(top, path.join(entry.parentPath, entry.name)).replaceAll(path.sep, '/'))
    .sort();
}

/** Those that the page opens at its start. */
export const LOGIN_BUNDLES = ['RLogin', 'common'];
/** The sounds are made from code; their folder holds at most recordings in their place. */
export const bundleNames = (): string[] =>
  [...new Set([...fs.readdirSync(path.join(root, 'assets')), 'gameSound'])].sort();

export const PICTURE = /\.(png|jpe?g|webp)$/;
export const SOUND = /\.mp3$/;

/** Stands for all files of a folder that the pattern names. */
export function keyOf(folder: string, pattern: RegExp): string {
  const files = filesBelow(folder).filter((file) => pattern.test(file) && !file.endsWith('.test.ts'));
  return hash(...files.flatMap((file) => [file, fs.readFileSync(path.join(root, folder, file))]));
}
