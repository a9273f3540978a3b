import { type Node, type Sprite, SpriteFrame } from '#engine';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { loadHeadImg } from '../mod/functions/screens.ts';

/**
 * Shows a picture once it is loaded, scaled to fit a square of `size`. Until then, the node shows `meanwhile` or nothing.
 * Returns false if the picture isn't shown.
 */
export async function showPicture(
  node: Node,
  loading: Promise<SpriteFrame | null>,
  size: number,
  meanwhile: SpriteFrame | null = null,
): Promise<boolean> {
  const sprite: Sprite = node.sprite!;
  const isLatest = newest(node, showPicture);
  sprite.spriteFrame = meanwhile;
  const frame = await loading;
  if (!frame || !isLatest()) return false;
  const scale = size / Math.max(frame.width, frame.height);
  sprite.sizeMode = 'custom';
  sprite.spriteFrame = frame;
  node.setSize(frame.width * scale, frame.height * scale);
  return true;
}

/** URL of the portrait that each node shows or is loading. */
const faces = new WeakMap<Node, string | undefined>();

/** Shows a player's portrait, or the default one. Does nothing if the node already shows it. */
export async function showFace(
  node: Node,
  retainer: Retainer,
  url: string | undefined,
  size = Math.max(node.width, node.height),
): Promise<void> {
  if (faces.has(node) && faces.get(node) === url) return;
  // The picture of the prefab is shown only until the first portrait.
  const plain = faces.has(node) ? null : node.sprite!.spriteFrame;
  faces.set(node, url);
  const isShown = await showPicture(node, loadFace(retainer, url), size, plain);
  if (!isShown && faces.get(node) === url) faces.delete(node);
}

async function loadFace(retainer: Retainer, url: string | undefined): Promise<SpriteFrame | null> {
  const { value: texture } = await loadHeadImg(retainer, url);
  return texture ? new SpriteFrame(texture) : null;
}
