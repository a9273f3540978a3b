export default [
  import.meta.glob(['./**/*.ts', '!./core/**', '!./index.ts', '!./testing.ts', '!./**/*.test.ts'], { eager: true }),
  import.meta.glob(['./core/map/**/*.ts', '!./**/*.test.ts'], { eager: true }),
];
