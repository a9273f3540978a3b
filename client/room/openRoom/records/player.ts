import { type Node, SpriteFrame } from '#engine';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { loadHeadImg } from '#client/src/common/mod/functions/screens.ts';

export function shortName(name: string, longest: number): string {
  const shown = rData.getSafeName(name);
  return shown.length > longest ? `${shown.slice(0, longest)}...` : shown;
}

/** The newest face that each node was asked to show. */
const wanted = new WeakMap<Node, string>();

export async function showFace(retainer: Retainer, node: Node, head: string): Promise<void> {
  if (wanted.get(node) === head) return;
  wanted.set(node, head);
  const { value: texture } = await loadHeadImg(retainer, head);
  if (texture && node.isValid && wanted.get(node) === head) NodeTool.setSpriteFrame(node, new SpriteFrame(texture));
}
