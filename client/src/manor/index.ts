export default [
  import.meta.glob(['./**/*.ts', '!./core/**', '!./index.ts', '!./testing.ts', '!./**/*.test.ts'], { eager: true }),
  import.meta.glob(['./core/map/**/*.ts', '!./core/map/**/*.test.ts'], { eager: true }),
];
