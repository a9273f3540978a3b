import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { ExtendType } from '../view_warehouse/ExtendDialog.ts';

/** Shows what is missing, and where each of it comes from. `target` closes too when the player goes there. */
export function askForGoods(
  materials: readonly { id: number; cnt: number }[],
  { target, complete }: { target: UILayer; complete?: () => void },
): void {
  void skipManager.skip(SkipID.ExtendDialog, { extendType: ExtendType.Material, materials, target, complete });
}
