import type { Plugin } from 'vite';

/**
 * Caches compiled modules between test runs. Modules with `import.meta.glob` aren't cached, because their result changes
 * when files are added or removed.
 */
export const testCache = (): Plugin => ({
  name: 'test-cache',
  configureVitest({ experimental_defineCacheKeyGenerator: define }) {
    define(({ sourceCode }) => (sourceCode.includes('import.meta.glob') ? false : null));
  },
});
