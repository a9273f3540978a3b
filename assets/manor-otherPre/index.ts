/**
 * Maps the path of each matching module to its default export, loaded at once; shared parts, tests
 * and top-level .ts files are left out.
 */
export default import.meta.glob(['./**/*.tsx', './*/**/*.ts', '!./parts/**', '!./**/*.test.*'], {
  eager: true,
  import: 'default',
});
