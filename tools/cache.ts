// Cache for slow build steps. The key is a hash of all inputs. Worktrees of one clone share the cache folder.

import { createHash } from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';

const DAYS = 24 * 3600 * 1000;
export const root = path.resolve(import.meta.dirname, '..');

export function hash(...parts: readonly (string | Uint8Array)[]): string {
  const sum = createHash('sha256');
  for (const part of parts) sum.update(part).update('\0');
  return sum.digest('hex').slice(0, 16);
}

/** The folder in ART_CACHE, or `.cache` in the clone of this worktree. */
function place(): string {
  const own = path.join(root, '.cache');
  if (process.env.ART_CACHE) return path.resolve(process.env.ART_CACHE);
  try {
    const git = /^gitdir: (.*)$/m.exec(fs.readFileSync(path.join(root, '.git'), 'utf8'))![1]!;
    const clone = path.resolve(git, fs.readFileSync(path.join(git, 'commondir'), 'utf8').trim(), '..');
    fs.accessSync(clone, fs.constants.W_OK);
    return path.join(clone, '.cache');
  } catch {
    return own;
  }
}
const cache = place();

/** Returns the folder with the result of `make`, which only runs for a new key. */
export async function cached(kind: string, key: string, make: (folder: string) => Promise<void>): Promise<string> {
  const done = path.join(cache, kind, key);
  if (fs.existsSync(done)) {
    fs.utimesSync(done, new Date(), new Date());
    return done;
  }
  const folder = `${done}.${process.pid}`;
  fs.mkdirSync(folder, { recursive: true });
  try {
    await make(folder);
    fs.renameSync(folder, done);
  } catch (error) {
    fs.rmSync(folder, { recursive: true, force: true });
    // Another process may have finished the same work meanwhile.
    if (!fs.existsSync(done)) throw error;
  }
  return done;
}

/** Earlier results of a kind, newest first. */
export function former(kind: string): string[] {
  const folder = path.join(cache, kind);
  if (!fs.existsSync(folder)) return [];
  return fs
    .readdirSync(folder)
    .filter((name) => !name.includes('.'))
    .map((name) => path.join(folder, name))
    .sort((a, b) => fs.statSync(b).mtimeMs - fs.statSync(a).mtimeMs);
}

/** Deletes results that haven't been used for two weeks. */
export function tidy(): void {
  if (!fs.existsSync(cache)) return;
  // Only folders hold results; files here belong to someone else.
  const kinds = fs.readdirSync(cache, { withFileTypes: true }).filter((kind) => kind.isDirectory());
  for (const { name: kind } of kinds)
    for (const name of fs.readdirSync(path.join(cache, kind))) {
      const folder = path.join(cache, kind, name);
      if (fs.statSync(folder).mtimeMs < Date.now() - 14 * DAYS) fs.rmSync(folder, { recursive: true, force: true });
    }
}
