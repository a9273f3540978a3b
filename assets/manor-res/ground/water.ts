import { TileSet } from '#engine';
import { R } from '#client/core/common/reference/R.ts';

/** The numbers follow those of the ground tiles. */
const FIRST = 201;
const SURFACE = 76;

/** The animated water below the shores. */
export default TileSet.of({
  name: 'water',
  firstGid: FIRST,
  frames: Array.from({ length: SURFACE + 1 }, (_, tile) => (tile === SURFACE ? R['manor-res'].tiles.surface : null)),
});
