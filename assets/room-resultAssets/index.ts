export default import.meta.glob(['./**/*.tsx', './*/**/*.ts', '!./panel/**', '!./**/*.test.*'], {
  eager: true,
  import: 'default',
});
