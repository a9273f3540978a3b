// Models that load with the login. The map loads with the farm's screens.
export default import.meta.glob(['./**/*.ts', '!./map/**', '!./**/*.test.ts'], { eager: true });
