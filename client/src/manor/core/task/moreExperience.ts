import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { WarehouseID } from '#protocol/items.ts';
import { manorLevelConfigTable } from '../../../generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import type { Leave } from '../../view_warehouse/PathWayDialog.ts';

/** The last level has no end. */
const ENDLESS = 100_000;

/** The ways to the next level. `callBack` hears which one the player takes. */
export function showMoreExperience(callBack?: Leave): Promise<UILayer | null> {
  // As the experience itself, counted from the first level on.
  const cnt = manorLevelConfigTable.getToltalExp(farm.player?.lv ?? 0) || ENDLESS;
  return ui.waitsOpen(apc.PathWayDialog, { id: WarehouseID.ManorExp, cnt, callBack });
}
