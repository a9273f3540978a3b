import { instantiate, type Node, type Vec2 } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { shared } from './shared.ts';

const ENDLESS = { retry: -1 };

/**
 * Loads what a tap should open, with a progress indicator on the node (1: spinner, 2: text). Returns false if it is already
 * loading, if loading failed or if the node is gone; then nothing should open.
 */
export async function loadInGaming(
  parent: Node,
  route: AssetRoute,
  mode: 1 | 2 = 1,
  position: Vec2 = { x: 0, y: 0 },
): Promise<boolean> {
  const { retainer } = shared;
  const indicator = await retainer.load(R['room-coreAssets'].prefab.loading.loading, ENDLESS);
  if (!indicator.ok) return false;
  const node = instantiate(indicator.value);
  if (!parent.isValid || parent.getChildByName(node.name)) {
    node.destroy();
    return false;
  }
  const view = apc.loadingNode && node.getComponent(apc.loadingNode);
  view?.init(mode);
  node.setPosition(position.x, position.y);
  parent.addChild(node);
  view?.startCb();
  const load = retainer.load(route, ENDLESS);
  load.onProgressChanged((progress) => view?.loadingCb(progress));
  const result = await load;
  if (result.ok) view?.loadingCb(100);
  if (view) view.endCb();
  else node.destroy();
  return result.ok && parent.isValid;
}
