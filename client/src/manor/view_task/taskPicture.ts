import type { Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import type { ManorTask } from '../core/task/ManorTask.ts';

const BUILD = 1;

/** What each picture stands for. */
const shown = new WeakMap<Node, string>();

/** What a task is about: the building, the crop, the product. A late picture never lands on another task. */
export async function showTaskPicture(node: Node, { row }: ManorTask, retainer: Retainer): Promise<void> {
  const { icon, targetType } = row;
  shown.set(node, icon);
  NodeTool.setSpriteFrame(node, null);
  const picture =
    targetType === BUILD
      ? (await apc.ModLoadAsset.loadBuildingsImg(retainer, Number(icon), 'task')).value
      : await apc.ModLoadAsset.loadRes(Number(icon), retainer);
  if (node.isValid && shown.get(node) === icon) NodeTool.setSpriteFrame(node, picture ?? null);
}
