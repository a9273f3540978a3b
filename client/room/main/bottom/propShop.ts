import { apc } from '#client/framework/apc.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { rData } from '../tableinfo/RData.ts';

/** Opens the table's shop for one kind of prop. */
export function openPropShop(propType: number) {
  rData.wantProp(propType);
  return ui.waitsOpen(apc.RoomBuyPropDialog, { propType, isNoCount: false });
}
