import type { Node } from '#engine';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { GoodKind } from '#protocol/numbers.ts';

const face = (id: number, retainer: Retainer) => ModLoadAsset.loadRes(id, retainer, '', GoodKind.PokerFace);

/** Shows a card face: the node shows a plain card, and its first child the face on it. */
export async function showCardFace(node: Node, id: number, retainer: Retainer): Promise<void> {
  const size = Math.max(node.width, node.height);
  const own = id === 0 ? Promise.resolve(null) : face(id, retainer);
  await Promise.all([showPicture(node, face(0, retainer), size), showPicture(node.children[0]!, own, size)]);
}
