import fs from 'node:fs';
import path from 'node:path';
import { hash, root } from './cache.ts';

const out = path.join(root, 'generated/public');

/** Writes a file atomically: readers see the old or the new file, never a part. */
export function writeWhole(file: string, data: string | Buffer): void {
  fs.mkdirSync(path.dirname(file), { recursive: true });
  fs.writeFileSync(`${file}.${process.pid}`, data);
  fs.renameSync(`${file}.${process.pid}`, file);
}

/** Copies a file into the site, with a hash of its content in its name. Returns the address. */
export function publish(from: string | Buffer, name: string): string {
  const data = typeof from === 'string' ? fs.readFileSync(from) : from;
  const ending = path.extname(name);
  const address = `art/${name.slice(0, -ending.length)}.${hash(data).slice(0, 8)}${ending}`;
  const target = path.join(out, address);
  if (!fs.existsSync(target)) writeWhole(target, data);
  return address;
}

/** Deletes files of earlier builds. */
export function sweep(used: ReadonlySet<string>): void {
  const top = path.join(out, 'art');
  if (!fs.existsSync(top)) return;
  for (const entry of fs.readdirSync(top, { recursive: true, withFileTypes: true })) {
    const file = path.join(entry.parentPath, entry.name);
    if (entry.isFile() && !used.has(path.relative(out, file).replaceAll(path.sep, '/'))) fs.rmSync(file);
  }
}
