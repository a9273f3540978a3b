import { instantiate, type Node, type Prefab } from '#engine';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import type { XComponent } from '#client/framework/x-component.ts';
import { logger } from '#engine/log.ts';

const log = logger('common');

/** Returns the page in a holder node, and loads it the first time. Returns null if loading failed or the owner is gone. */
export async function pageIn(
  owner: XComponent,
  holder: Node,
  route: AssetRoute<Prefab>,
  failure = '网络开小差了，请重试',
): Promise<Node | null> {
  if (holder.children[0]) return holder.children[0];
  const { value: prefab } = await waits.for(() => owner.retainer.load(route).promise);
  if (!owner.isValid) return null;
  if (!prefab) {
    toast.show(failure);
    log.info('实例化失败..');
    return null;
  }
  // Another call may have loaded it meanwhile.
  if (!holder.children[0]) holder.addChild(instantiate(prefab));
  return holder.children[0]!;
}
