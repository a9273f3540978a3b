import { assets, Prefab } from '#engine';
import type { AssetRoute } from '#client/framework/res/res-route.ts';

/** Whether there is such a prefab. A tab asks before it shows itself: not every page has been made. */
export const exists = (page: AssetRoute | null | undefined): boolean =>
  Boolean(page && assets.bundles.get(page.bundle)?.getInfo(page.path, Prefab));
