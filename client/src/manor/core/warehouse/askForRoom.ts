import { farm } from '#client/core/data/farm.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { warehouseConfigTable } from '../../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

/** The warehouse is full: shows what a larger one takes. `text`: why the player is there. */
export const askForRoom = (text = '仓库空间不足'): void =>
  void skipManager.skip(SkipID.ExtendDialog, { isClose: true, text });

export const FULL = '仓库负重上限!';

/** What the farm makes takes room, money and cards don't. */
export function hasRoomFor(item: number, count: number): boolean {
  const { usedCapacity = 0, maxCapacity = 0 } = farm.player?.warehouse ?? {};
  return (warehouseConfigTable.get(item)?.storageType ?? 0) <= 0 || usedCapacity + count <= maxCapacity;
}

/** All was collected for which there was room: says why the rest of these goods stays. */
export function tellRest(goods: readonly { harvest: readonly (readonly number[])[] }[]): void {
  if (!goods.every(({ harvest: [[item = 0, count = 1] = []] }) => hasRoomFor(item, count))) toast.show(FULL);
}
