import type { SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { RealTimeMgr } from '#client/src/common/realTimeMgr/RealTimeMgr.ts';

const { greeting } = R['room-coreAssets'].texture;
/** Heroes, best first. The first hero, whom every player has, celebrates nothing. */
const HEROES = new Map<number, AssetRoute<SpriteFrame>>([
  [400500, greeting.role_400500],
  [400400, greeting.role_400400],
  [400300, greeting.role_400300],
  [400200, greeting.role_400200],
]);
const FOR_EVER = -1;

/** Returns the picture of the best hero whose card the player has. */
export function ownHero(): AssetRoute<SpriteFrame> | undefined {
  const now = RealTimeMgr.ins.clientTime;
  const held = user.theCardList.filter(({ endTime }) => endTime === FOR_EVER || endTime > now);
  return [...HEROES].find(([hero]) => held.some(({ cid }) => cid === hero))?.[1];
}
