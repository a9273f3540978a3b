// What the leaderboards use of the farm's models.

import { farm } from '#client/core/data/farm.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';
import { visitFarm as travelTo } from '#client/src/manor/core/friend/friendWays.ts';
import type { ManorRank } from '#client/src/manor/core/rank/ManorRank.ts';

export type { FarmRankEntry } from '#client/src/manor/core/rank/ManorRank.ts';

export const farmRanks = (): ManorRank | null => farm.player?.rank ?? null;

/** Visits another player's farm and closes the leaderboards. `scene`: the scene before they were opened. */
export function visitFarm(uid: number, scene: number, boards: UILayer | null): Promise<unknown> {
  return moduleDispatcher.toManorDoSomething(() => {
    if (boards) ui.close(boards);
    return travelTo(uid);
  }, scene);
}
