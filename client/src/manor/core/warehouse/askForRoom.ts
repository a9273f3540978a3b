import { farm } from '#client/core/data/farm.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { warehouseConfigTable } from '../../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

/** The warehouse is full: shows the price of a larger one. `text` explains the reason. */
export const askForRoom = (text = '仓库空间不足'): void =>
  void skipManager.skip(SkipID.ExtendDialog, { isClose: true, text });

export const FULL = '仓库负重上限!';

/** True if the warehouse has room. Only farm products take up space; money and cards don't. */
export function hasRoomFor(item: number, count: number): boolean {
  const { usedCapacity = 0, maxCapacity = 0 } = farm.player?.warehouse ?? {};
  return (warehouseConfigTable.get(item)?.storageType ?? 0) <= 0 || usedCapacity + count <= maxCapacity;
}

/** After collecting everything that fits: tells the player if some of these goods stay because the warehouse is full. */
export function tellRest(goods: readonly { harvest: readonly (readonly number[])[] }[]): void {
  if (!goods.every(({ harvest: [[item = 0, count = 1] = []] }) => hasRoomFor(item, count))) toast.show(FULL);
}
