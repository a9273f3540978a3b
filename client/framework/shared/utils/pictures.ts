import { type Attachment, type Skeleton, type Sprite, SpriteFrame, type Texture } from '#engine';

/** @outside */
export const setGray = (sprite: Sprite): void => void (sprite.look = 'grey');
/** @outside */
export const unsetGray = (sprite: Sprite): void => void (sprite.look = 'normal');

/** The whole texture as a picture for a skeleton's slot. */
export const createSkeletonRegion = (texture: Texture): Attachment => ({ frame: new SpriteFrame(texture) });

/** Puts the whole texture in the place of what a slot shows, as wide as that. @outside */
export function changeSkeletonRegion(skeleton: Skeleton, slotName: string, texture: Texture): void {
  const old = skeleton.getAttachment(slotName);
  const region = createSkeletonRegion(texture);
  const [before, after] = [old?.frame, region.frame].map((frame) => (frame instanceof SpriteFrame ? frame.width : 0));
  const scale = (old?.scale ?? 1) * (before && after ? before / after : 1);
  skeleton.setAttachment(slotName, { ...old, ...region, scale });
}
