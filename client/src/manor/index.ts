export default import.meta.glob(['./**/*.ts', '!./core/**', '!./index.ts', '!./**/*.test.ts'], { eager: true });
