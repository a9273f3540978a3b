// The farm's arithmetic, which client and server share.

export { settle, type Mill } from '../src/manor/core/factory/production.ts';
export { isOddName, LONGEST_FARM_NAME } from '../src/manor/core/player/farmName.ts';
export { quickened, Work } from '../src/manor/core/privilege/work.ts';
