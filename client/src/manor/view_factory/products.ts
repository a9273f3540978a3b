import { type Node, type Sprite, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import type { RowOf } from '#client/framework/config/ConfigType.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { INK, SHORT } from '#client/kit/style.ts';
import type { ManorFactoryConfigType } from '../../generated/ManorFactoryConfigTable/ManorFactoryConfigType.ts';

export type Product = RowOf<ManorFactoryConfigType>;

/** True if the player's level is high enough for the product. */
export const isOpen = ({ needLevel }: Product): boolean => (farm.player?.lv ?? 0) >= needLevel;

export async function showItem(item: number, sprite: Sprite, retainer: Retainer): Promise<void> {
  const { value } = await retainer.load(R.common.intoRes(SpriteFrame, `public/items/${item}`));
  if (value && sprite.isValid) sprite.spriteFrame = value;
}

/** Shows one material in each node, which has the children "icon" and "count". Missing materials are red. */
export function showCosts(
  nodes: readonly Node[],
  costs: Product['productCost'],
  retainer: Retainer,
  text: (need: number, stock: number) => string,
): void {
  nodes.forEach((node, i) => {
    const [item, need = 0] = costs[i] ?? [];
    node.active = item !== undefined;
    if (item === undefined) return;
    void showItem(item, node.getChildByName('icon')!.sprite!, retainer);
    const stock = farm.player?.warehouse.get(item).count ?? 0;
    const count = node.getChildByName('count')!;
    count.label!.string = text(need, stock);
    count.color = stock < need ? SHORT : INK.main;
  });
}
