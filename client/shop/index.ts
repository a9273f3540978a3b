export default import.meta.glob(['./**/*.ts', '!./**/*.test.ts', '!./testing.ts'], { eager: true });
