import type { Node } from '#engine';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ModLoadAsset } from '../../common/mod/ModLoadAsset.ts';
import { explainOnTap } from '../../common/showGood.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { buildingConfigTable } from '../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';

/** What a level unlocks: a building, or an item that can be grown or made. */
export interface Unlock {
  id: number;
  isBuilding: boolean;
}

export const unlocksOf = (buildings: readonly number[] = [], items: readonly number[] = []): Unlock[] => [
  ...buildings.map((id) => ({ id, isBuilding: true })),
  ...items.map((id) => ({ id, isBuilding: false })),
];

const PICTURE_SIZE = 92;

export function showUnlock(cell: Node, { id, isBuilding }: Unlock, retainer: Retainer, tag: string): void {
  const picture = cell.getChildByName('sp_build')!;
  const name = isBuilding ? buildingConfigTable.getByType(id)[0]?.name : warehouseConfigTable.get(id)?.name;
  NodeTool.setLabel(cell.getChildByName('lbl_name'), name ?? '');
  NodeTool.unsetTouchEnd(picture);
  if (!isBuilding) explainOnTap(cell, { id }, 'sp_build');
  const loading = isBuilding
    ? ModLoadAsset.loadBuildingsImg(retainer, id, tag).then(({ value }) => value ?? null)
    : ModLoadAsset.loadRes(id, retainer);
  void showPicture(picture, loading, PICTURE_SIZE);
}
