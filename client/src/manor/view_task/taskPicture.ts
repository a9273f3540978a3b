import type { Node } from '#engine';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { ModLoadAsset } from '../../common/mod/ModLoadAsset.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import type { ManorTask } from '../core/task/ManorTask.ts';

const BUILD = 1;
const SIZE = 106;

/** Shows the building, crop or product of a task. */
export function showTaskPicture(node: Node, { row }: ManorTask, retainer: Retainer): void {
  const { icon, targetType } = row;
  const loading =
    targetType === BUILD
      ? ModLoadAsset.loadBuildingsImg(retainer, Number(icon), 'task').then(({ value }) => value ?? null)
      : ModLoadAsset.loadRes(Number(icon), retainer);
  void showPicture(node, loading, SIZE);
}
