/*
 * Gathers the default exports of this folder's prefabs and scripts.
 */
import '#client/room/index.ts';

/**
 * Scripts are taken from subfolders alone, which leaves out this module and art.ts.
 */
export default import.meta.glob(['./**/*.tsx', './*/**/*.ts', '!./table/**', '!./**/*.test.*'], {
  eager: true,
  import: 'default',
});
