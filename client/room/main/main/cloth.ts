import type { Sprite, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { RatioType } from '#client/framework/view/view-adapters/PortraitAdapter.ts';
import { view } from '#client/framework/view/View.ts';
import type { XComponent } from '#client/framework/x-component.ts';
import { Cover } from '#client/kit/index.ts';
import { gameOf } from '#protocol/games.ts';
import { rData } from '../tableinfo/RData.ts';

const SHAPES = { [RatioType.x16_9]: '', [RatioType.x18_9]: '_wide', [RatioType.Pad]: '_high' } as const;

/** Each game has its own table cloth. */
const clothOf = (): AssetRoute<SpriteFrame> =>
  R['room-coreAssets'].texture[`bg_table_${gameOf(rData.gamePattern).cloth}${SHAPES[view.ratio_type]}`];

/** Covers the window with the cloth for its current shape. */
export async function layCloth(owner: XComponent, sprite: Sprite): Promise<void> {
  const shape = view.ratio_type;
  const { value: cloth } = await owner.retainer.load(clothOf());
  if (!owner.isValid || !cloth || view.ratio_type !== shape) return;
  sprite.spriteFrame = cloth;
  sprite.node.setSize(cloth.width, cloth.height);
  sprite.node.getComponent(Cover)!.fit();
}
