import { assets, Prefab } from '#engine';
import type { AssetRoute } from '#client/framework/res/res-route.ts';

/** Whether a prefab exists. Tabs without a page are hidden. */
export const exists = (page: AssetRoute | null | undefined): boolean =>
  Boolean(page && assets.bundles.get(page.bundle)?.getInfo(page.path, Prefab));
