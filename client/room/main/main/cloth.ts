import type { Sprite, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { view } from '#client/framework/view/View.ts';
import { Cover } from '#client/kit/index.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import type { XComponent } from '#client/framework/x-component.ts';
import { RatioType } from '#client/framework/view/view-adapters/PortraitAdapter.ts';
import { rData } from '../tableinfo/RData.ts';
import { GamePattern } from '../tableinfo/RoomData_PatternGuard.ts';

/** The cloth tells the game. */
const CLOTHS: Readonly<Record<number, 'plum' | 'sky' | 'coral'>> = {
  [GamePattern.RANK]: 'sky',
  [GamePattern.WILD]: 'sky',
  [GamePattern.WILD_SKYFLOOR]: 'sky',
  [GamePattern.BLOOD]: 'coral',
  [GamePattern.FOUR]: 'plum',
  [GamePattern.CONTINUE_BOMB]: 'coral',
};
const SHAPES = { [RatioType.x16_9]: '', [RatioType.x18_9]: '_wide', [RatioType.Pad]: '_high' } as const;

const clothOf = (): AssetRoute<SpriteFrame> =>
  R['room-coreAssets'].texture[`bg_table_${CLOTHS[rData.gamePattern] ?? 'jade'}${SHAPES[view.ratio_type]}`];

/** Covers the window with the cloth that is drawn for its present shape. */
export async function layCloth(owner: XComponent, sprite: Sprite): Promise<void> {
  const shape = view.ratio_type;
  const { value: cloth } = await owner.retainer.load(clothOf());
  if (!owner.isValid || !cloth || view.ratio_type !== shape) return;
  sprite.spriteFrame = cloth;
  sprite.node.setSize(cloth.width, cloth.height);
  sprite.node.getComponent(Cover)!.fit();
}
