export default [
  import.meta.glob(['./**/*.ts', '!./core/**', '!./index.ts', '!./**/*.test.ts'], { eager: true }),
  import.meta.glob(['./core/map/**/*.ts', '!./**/*.test.ts'], { eager: true }),
];
