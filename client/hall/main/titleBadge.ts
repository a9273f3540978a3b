import type { Node } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import type { XComponent } from '#client/framework/x-component.ts';
import { getPosXByLevel, getScaleByLevel, matchTitleLevelBg } from '#client/src/common/mod/functions/rooms.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';

const latest = new WeakMap<Node, number>();

/** Shows a title's name over its board. */
export async function drawTitle(owner: XComponent, board: Node, name: string, level: number): Promise<void> {
  latest.set(board, level);
  const isWanted = (): boolean => owner.isValid && latest.get(board) === level;
  const word = await ModLoadAsset.getTitleName(level, owner.retainer);
  if (!isWanted()) return;
  const label = board.getChildByName(name)!;
  NodeTool.setSpriteFrame(label, word);
  label.x = getPosXByLevel(level);
  label.scale = getScaleByLevel(level);
  const stage = await ModLoadAsset.getTitleStage(matchTitleLevelBg(level), owner.retainer);
  if (isWanted()) NodeTool.setSpriteFrame(board, stage);
}
