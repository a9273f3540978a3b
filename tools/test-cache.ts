import type { Plugin } from 'vite';

/**
 * Test runs keep what they made of each module for the next one. A module that lists files is made anew: its text stays
 * the same when one comes or goes.
 */
export const testCache = (): Plugin => ({
  name: 'test-cache',
  configureVitest({ experimental_defineCacheKeyGenerator: define }) {
    define(({ sourceCode }) => (sourceCode.includes('import.meta.glob') ? false : null));
  },
});
