import { type Node, type Sprite, SpriteFrame } from '#engine';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { loadHeadImg } from '../mod/functions/screens.ts';

/** What each node waits for. A picture that comes late may find another one there. */
const wanted = new WeakMap<Node, unknown>();

/** Shows a picture once it is loaded, as large as fits into a square of that size. False when it isn't shown. */
export async function showPicture(node: Node, loading: Promise<SpriteFrame | null>, size: number): Promise<boolean> {
  const sprite: Sprite = node.sprite!;
  wanted.set(node, loading);
  sprite.spriteFrame = null;
  const frame = await loading;
  if (!node.isValid || wanted.get(node) !== loading || !frame) return false;
  const scale = size / Math.max(frame.width, frame.height);
  sprite.sizeMode = 'custom';
  sprite.spriteFrame = frame;
  node.setSize(frame.width * scale, frame.height * scale);
  return true;
}

/** The picture of a player, or the one of those who have none. */
export const showFace = (
  node: Node,
  retainer: Retainer,
  url: string | undefined,
  size = node.width,
): Promise<boolean> => showPicture(node, loadFace(retainer, url), size);

async function loadFace(retainer: Retainer, url: string | undefined): Promise<SpriteFrame | null> {
  const { value: texture } = await loadHeadImg(retainer, url);
  return texture ? new SpriteFrame(texture) : null;
}
