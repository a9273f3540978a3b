import { type Attachment, type Skeleton, type Sprite, SpriteFrame, type Texture } from '#engine';

/** @outside */
export const setGray = (sprite: Sprite): void => void (sprite.look = 'grey');
/** @outside */
export const unsetGray = (sprite: Sprite): void => void (sprite.look = 'normal');

/** Uses the whole texture as the attachment of a skeleton slot. */
export const createSkeletonRegion = (texture: Texture): Attachment => ({ frame: new SpriteFrame(texture) });

/** Replaces the picture of a skeleton slot by the whole texture, scaled to the same width. @outside */
export function changeSkeletonRegion(skeleton: Skeleton, slotName: string, texture: Texture): void {
  const old = skeleton.getAttachment(slotName);
  const region = createSkeletonRegion(texture);
  const [before, after] = [old?.frame, region.frame].map((frame) => (frame instanceof SpriteFrame ? frame.width : 0));
  const scale = (old?.scale ?? 1) * (before && after ? before / after : 1);
  skeleton.setAttachment(slotName, { ...old, ...region, scale });
}
