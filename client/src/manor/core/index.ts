// What the login needs. The map comes with the farm's screens.
export default import.meta.glob(['./**/*.ts', '!./map/**', '!./**/*.test.ts'], { eager: true });
