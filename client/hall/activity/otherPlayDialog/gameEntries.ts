import { type Node, SpriteFrame, type Texture } from '#engine';
import type { user } from '#client/core/data/WxUserData.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { application } from '#client/src/framework/sdk/app/app-entry.ts';

/** One of our other games. Without an id it is only announced. */
export type GameEntry = (typeof user.moreGame)[number];

const TRIES = { retry: 5 };

/**
 * Shows the picture of a game: from the web for real games, from the client's own assets ("bundle/path") for announced ones.
 */
export async function showGamePicture(node: Node | null, entry: GameEntry, retainer: Retainer): Promise<void> {
  const { gameid, icon } = entry;
  let frame: SpriteFrame | null | undefined;
  if (gameid > 0) {
    const { value } = await retainer.loadRemote<Texture>({ url: icon, ext: '.png' }, TRIES);
    frame = value && new SpriteFrame(value);
  } else {
    const [bundle = '', ...path] = icon.split('/');
    frame = (await retainer.load({ bundle, path: path.join('/'), type: SpriteFrame }, TRIES)).value;
  }
  if (frame && node?.isValid) NodeTool.setSpriteFrame(node, frame);
}

export function jumpToGame(entry: GameEntry): void {
  if (entry.gameid > 0) application.ins.navigateToMiniProgram(entry);
}
