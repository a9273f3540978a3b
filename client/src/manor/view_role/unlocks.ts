import { type Node, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { explainOnTap } from '../../common/showGood.ts';
import { buildingConfigTable } from '../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';

/** What a level opens: a kind of building, or an item that can be grown or made. */
export interface Unlock {
  id: number;
  isBuilding: boolean;
}

export const unlocksOf = (buildings: readonly number[] = [], items: readonly number[] = []): Unlock[] => [
  ...buildings.map((id) => ({ id, isBuilding: true })),
  ...items.map((id) => ({ id, isBuilding: false })),
];

/** What each cell shows: a picture that comes late may find another thing there. */
const shown = new WeakMap<Node, Unlock>();

export async function showUnlock(cell: Node, unlock: Unlock, retainer: Retainer, tag: string): Promise<void> {
  const { id, isBuilding } = unlock;
  shown.set(cell, unlock);
  const picture = cell.getChildByName('sp_build')!;
  const name = isBuilding ? buildingConfigTable.getByType(id)[0]?.name : warehouseConfigTable.get(id)?.name;
  NodeTool.setLabel(cell.getChildByName('lbl_name'), name ?? '');
  NodeTool.unsetTouchEnd(picture);
  if (!isBuilding) explainOnTap(cell, { id }, 'sp_build');
  const { value } = isBuilding
    ? await apc.ModLoadAsset.loadBuildingsImg(retainer, id, tag)
    : await retainer.load(R.common.intoRes(SpriteFrame, `public/items/${id}`));
  if (value && cell.isValid && shown.get(cell) === unlock) NodeTool.setWholeFrame(picture, value);
}
