import { farm } from '#client/core/data/farm.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { warehouseGrowConfigTable } from '../../generated/WarehouseGrowConfigTable/WarehouseGrowConfigTable.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';

export function isLargest(): boolean {
  const { cfgCpacity = 0, wareHouseMaxLv = 0 } = farm.player?.warehouse ?? {};
  return cfgCpacity >= (warehouseGrowConfigTable.get(wareHouseMaxLv)?.capacity ?? Infinity);
}

/** For a warehouse at the highest level: opens it, so that the player can sell something. */
export function sellInstead(dialog: UILayer): void {
  void skipManager.skip(SkipID.WarehouseDialog);
  ui.close(dialog);
}

/** Opens the upgrade of the warehouse. Returns false after telling the player why there is none. */
export function extendWarehouse(extra: { complete: () => void; target?: UILayer }): boolean {
  const { wareHouseLv = 0, wareHouseMaxLv = 0 } = farm.player?.warehouse ?? {};
  const needed = warehouseGrowConfigTable.getManorLvByType(wareHouseLv + 1);
  const why = isLargest()
    ? '已扩建至最大规模'
    : wareHouseLv >= wareHouseMaxLv
      ? '仓库已达最大等级'
      : (farm.player?.lv ?? 0) < needed
        ? `庄园${needed}级可扩建`
        : '';
  if (why) toast.show(why);
  else void skipManager.skip(SkipID.ExtendDialog, extra);
  return !why;
}
