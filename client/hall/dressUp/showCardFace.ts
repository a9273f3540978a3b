import type { Node } from '#engine';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { GoodKind } from '#protocol/numbers.ts';

const face = (id: number, retainer: Retainer) => ModLoadAsset.loadRes(id, retainer, '', GoodKind.PokerFace);

/** A card face lies on the plain one: the node shows that, its first child the other. */
export async function showCardFace(node: Node, id: number, retainer: Retainer): Promise<void> {
  const size = Math.max(node.width, node.height);
  const own = id === 0 ? Promise.resolve(null) : face(id, retainer);
  await Promise.all([showPicture(node, face(0, retainer), size), showPicture(node.children[0]!, own, size)]);
}
