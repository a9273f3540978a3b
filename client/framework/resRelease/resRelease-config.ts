import type { AssetInfo } from '#engine';
import { res } from '../res/res-root.ts';
import type { AssetRoute, DirRoute } from '../res/res-route.ts';

export type PermanentRoute = AssetRoute | DirRoute;

/** Assets that are never freed. A route stays in this list until its bundle is loaded. */
export const releasePermanentList: PermanentRoute[] = [];

const uuidCacheMap = new Map<string, string>();

export const __releaseCfgUtil = {
  /** Path by uuid, for each permanent asset found so far. */
  uuidCacheMap,

  parseUUID(route: PermanentRoute): (AssetInfo | null)[] {
    if ('dir' in route && route.dir) return res.getAssetInfosByDir(route);
    return [res.getAssetInfoByPath(route as AssetRoute)];
  },

  cachePermanentAssets(): void {
    for (let i = releasePermanentList.length - 1; i >= 0; i--) {
      const infos = __releaseCfgUtil.parseUUID(releasePermanentList[i]!);
      for (const info of infos) if (info) uuidCacheMap.set(info.uuid, info.path);
      if (infos.length > 0 && infos.every(Boolean)) releasePermanentList.splice(i, 1);
    }
  },
};
