import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { WarehouseID } from '#protocol/items.ts';
import { manorLevelConfigTable } from '../../../generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import type { Leave } from '../../view_warehouse/PathWayDialog.ts';

/** Used for the last level, which has no next one. */
const LAST_LEVEL_EXPERIENCE = 100_000;

/** Shows the ways to get experience. `callBack` receives the one that the player chooses. */
export function showMoreExperience(callBack?: Leave): Promise<UILayer | null> {
  // Total experience, counted from level 1.
  const cnt = manorLevelConfigTable.getToltalExp(farm.player?.lv ?? 0) || LAST_LEVEL_EXPERIENCE;
  return ui.waitsOpen(apc.PathWayDialog, { id: WarehouseID.ManorExp, cnt, callBack });
}
