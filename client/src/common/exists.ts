import { assets, Prefab } from '#engine';
import type { AssetRoute } from '#client/framework/res/res-route.ts';

/**
 * Whether something can be opened: a class that `apc` knows, or a prefab of a bundle that is there. Entries ask before
 * they show themselves, so that a screen switches its entries on by being there.
 */
export function exists(screen: unknown): boolean {
  const { bundle, path } = (screen ?? {}) as Partial<AssetRoute>;
  if (!bundle || !path) return Boolean(screen);
  return Boolean(assets.bundles.get(bundle)?.getInfo(path, Prefab));
}
