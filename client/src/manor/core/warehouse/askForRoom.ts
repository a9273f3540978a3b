import { farm } from '#client/core/data/farm.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

/** The warehouse is full: shows what a larger one takes. `text`: why the player is there. */
export const askForRoom = (text = '仓库空间不足'): void =>
  void skipManager.skip(SkipID.ExtendDialog, { isClose: true, text });

export const FULL = '仓库负重上限!';

/** All was collected for which there was room: says why the rest of these goods stays. */
export function tellRest(goods: readonly { harvest: readonly (readonly number[])[] }[]): void {
  const { usedCapacity = 0, maxCapacity = 0 } = farm.player?.warehouse ?? {};
  if (goods.some(({ harvest }) => usedCapacity + (harvest[0]?.[1] ?? 1) > maxCapacity)) toast.show(FULL);
}
