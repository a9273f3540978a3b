import type { Node } from '#engine';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { DressType } from './dressUpTable.ts';

const face = (id: number, retainer: Retainer) =>
  ModLoadAsset.loadGather(DressType.PokerFace, ConfigMgr.getConfigInfo(DressType.PokerFace, id).url, retainer);

/** A card face lies on the plain one: the node shows that, its first child the other. */
export async function showCardFace(node: Node, id: number, retainer: Retainer): Promise<void> {
  const size = Math.max(node.width, node.height);
  const own = id === 0 ? Promise.resolve(null) : face(id, retainer);
  await Promise.all([showPicture(node, face(0, retainer), size), showPicture(node.children[0]!, own, size)]);
}
