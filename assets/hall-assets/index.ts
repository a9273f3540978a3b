export default import.meta.glob(['./**/*.tsx', './*/**/*.ts', '!./grade/*.tsx', '!./**/*.test.*'], {
  eager: true,
  import: 'default',
});
