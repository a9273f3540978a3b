// Which bundles there are, and how the code of each comes in when it is asked for.

import { assets, type Scripts } from '#engine';
import list from '#generated/bundles.json';

const code = {
  ...import.meta.glob<object>('../assets/*/index.ts'),
  ...import.meta.glob<object>(['./room/model.ts', './{hall,activity,shop}/index.ts', '../protocol/index.ts']),
  ...import.meta.glob<object>(['./src/manor/index.ts', './src/manor/core/index.ts']),
};

const NAMES: readonly (readonly [RegExp, string])[] = [
  [/^\.\.\/assets\/([^/]+)/, '$1'],
  [/^\.\.\/protocol\//, 'gameProto-src'],
  [/^\.\/src\/manor\/core\//, 'manorCore-src'],
  [/^\.\/src\/manor\//, 'manorOther-src'],
  [/^\.\/([^/]+)/, '$1-src'],
];

const nameOf = (file: string): string => {
  const [pattern, name] = NAMES.find(([one]) => one.test(file))!;
  return name.replace('$1', pattern.exec(file)![1] ?? '');
};

/** What each script consists of, as the build notes it in the page. */
const parts: Record<string, string[]> =
  'document' in globalThis ? JSON.parse(document.getElementById('scripts')?.textContent ?? '{}') : {};

const near = new Map<string, Promise<void>>();

/** Its error doesn't say that a file is gone: such a one is asked for, too, until the page starts anew. */
async function fetchWhole(file: string): Promise<void> {
  try {
    await assets.host.read(file);
  } catch (error) {
    throw new Error(file, { cause: error });
  }
}

/** Into the browser's cache. */
function bringNear(file: string): Promise<void> {
  const coming = near.get(file) ?? fetchWhole(file);
  near.set(file, coming);
  coming.catch(() => near.delete(file));
  return coming;
}

/** One that fails will not come any more on this page: the event tells so, as for all others. */
async function run(file: string): Promise<void> {
  try {
    await import(/* @vite-ignore */ new URL(file, document.baseURI).href);
  } catch (error) {
    dispatchEvent(new globalThis.Event('vite:preloadError'));
    throw error;
  }
}

/**
 * A browser that fails to fetch a module never tries again. So its files are fetched first, as often as it takes, and the
 * module comes from the cache. Each file runs by itself: all of them would take longer than a frame.
 */
const patiently =
  (name: string, load: () => Promise<object>): (() => Promise<object>) =>
  async () => {
    const files = parts[name] ?? [];
    await Promise.all(files.map(bringNear));
    for (const file of files) {
      await run(file);
      await assets.host.pause?.();
    }
    return load();
  };

const scripts: Scripts = Object.fromEntries(
  Object.entries(code).map(([file, load]) => [nameOf(file), patiently(nameOf(file), load)]),
);

/** Tells the loader which bundles there are. */
export const listBundles = (): void => assets.setUp(list, scripts);

/** Whether there is one of this name. */
export const hasBundle = (name: string): boolean => name in list || name in scripts;
