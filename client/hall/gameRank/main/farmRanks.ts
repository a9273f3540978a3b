// What the leaderboards need of the farm's models.
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';
import { visitFarm as travelTo } from '#client/src/manor/core/friend/friendWays.ts';
import type { ManorRank } from '#client/src/manor/core/rank/ManorRank.ts';

export type { FarmRankEntry } from '#client/src/manor/core/rank/ManorRank.ts';

export const farmRanks = (): ManorRank | null => farm.player?.rank ?? null;

/** Goes to see another player's farm; the leaderboards close. `scene`: where the player was before they opened. */
export function visitFarm(uid: number, scene: number): Promise<unknown> {
  return moduleDispatcher.toManorDoSomething(() => {
    const view = ui.get(apc.NewRankView);
    if (view) ui.close(view);
    return travelTo(uid);
  }, scene);
}
