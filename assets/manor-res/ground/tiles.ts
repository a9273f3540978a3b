import { type SpriteFrame, TileSet } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';

const pictures = R['manor-res'].tiles as unknown as Readonly<Record<number, AssetRoute<SpriteFrame>>>;
const COUNT = 115;
/** Numbers without a picture. */
const UNUSED = new Set([18, 20, 21, 22, 23, 38]);

/** The ground tiles, by the numbers of their pictures. */
export default TileSet.of({
  name: 'tiles',
  firstGid: 1,
  frames: Array.from({ length: COUNT }, (_, tile) => (UNUSED.has(tile) ? null : pictures[tile]!)),
});
