// Lists the bundles, and loads their code.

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

/** The files of each script. The build writes this list into the page. */
const parts: Record<string, string[]> =
  'document' in globalThis ? JSON.parse(document.getElementById('scripts')?.textContent ?? '{}') : {};

const cached = new Map<string, Promise<void>>();

/** Wraps the error, which otherwise might say that the file is gone. The loader would then stop retrying. */
async function fetchWhole(file: string): Promise<void> {
  try {
    await assets.host.read(file);
  } catch (error) {
    throw new Error(file, { cause: error });
  }
}

/** Downloads a file into the browser's cache. */
function download(file: string): Promise<void> {
  const coming = cached.get(file) ?? fetchWhole(file);
  cached.set(file, coming);
  coming.catch(() => cached.delete(file));
  return coming;
}

/** Runs a script. If it fails, the browser never loads it again on this page, so the event restarts the page. */
async function run(file: string): Promise<void> {
  try {
    await import(/* @vite-ignore */ new URL(file, document.baseURI).href);
  } catch (error) {
    dispatchEvent(new globalThis.Event('vite:preloadError'));
    throw error;
  }
}

/**
 * A browser never retries a module that failed to load. So its files are downloaded first, with retries, and the module
 * comes from the cache. Each file runs separately, since all together would take longer than a frame.
 */
const withRetries =
  (name: string, load: () => Promise<object>): (() => Promise<object>) =>
  async () => {
    const files = parts[name] ?? [];
    await Promise.all(files.map(download));
    for (const file of files) {
      await run(file);
      await assets.host.pause?.();
    }
    return load();
  };

const scripts: Scripts = Object.fromEntries(
  Object.entries(code).map(([file, load]) => [nameOf(file), withRetries(nameOf(file), load)]),
);

/** Passes the list of bundles to the asset loader. */
export const listBundles = (): void => assets.setUp(list, scripts);

export const hasBundle = (name: string): boolean => name in list || name in scripts;
