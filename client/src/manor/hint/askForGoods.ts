import { ui } from '#client/framework/ui/ui-root.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { ExtendType } from '../view_warehouse/ExtendDialog.ts';
import { BOUGHT } from '../view_warehouse/ExtendItem.ts';
import { PathWayDialogUI } from '../view_warehouse/PathWayDialog.ts';

/**
 * Shows the missing items with ways to get them. A single item opens its ways directly. `target` closes when the player
 * follows one.
 */
export function askForGoods(
  materials: readonly { id: number; cnt: number }[],
  { target, complete }: { target: UILayer; complete?: () => void },
): void {
  const [good] = materials;
  if (materials.length !== 1 || BOUGHT.includes(good!.id)) {
    void skipManager.skip(SkipID.ExtendDialog, { extendType: ExtendType.Material, materials, target, complete });
    return;
  }
  const leave = (_way: number, screen: number): void => {
    if (screen !== SkipID.WarehouseDialog) ui.close(target);
  };
  void PathWayDialogUI.show(good!.id, good!.cnt, leave, complete);
}
