import { instantiate, type Node, type Prefab } from '#engine';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import type { XComponent } from '#client/framework/x-component.ts';
import { logger } from '#engine/log.ts';

const log = logger('common');

/** The page in a holder, which loads when it is first asked for. Null: it did not come, or the owner has gone. */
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
  // Two loads may have been under way.
  if (!holder.children[0]) holder.addChild(instantiate(prefab));
  return holder.children[0]!;
}
